#pragma once

class Engine;
class UserIntercomSummary;

class IntercomPermissionUtil {
public:
    // What is left when every room is taken out that the user may not use in that way.
    static UserIntercomSummary removeNonGrantedIntercomSummary(Engine* engine,
                                                               const UserIntercomSummary& summary);
};
