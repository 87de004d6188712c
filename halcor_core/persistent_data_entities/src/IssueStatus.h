/*
 * Defines the states of an issue as fixed numbers with names, for use through NamedEnum; Backlog
 * is both default and fallback.
 */
#pragma once

#include "NamedEnum.h"

// The number 6 stays unused.
class IssueStatus : public NamedEnum<IssueStatus> {
public:
    enum Value : qint8 { Backlog = 1, ToDo = 2, InProgress = 3, ToVerify = 4, Done = 5, Declined = 7 };

    constexpr IssueStatus(Value value = Backlog) : NamedEnum(value) {}

    // Holds an entry for each enumerator, so a new status needs one too.
    static constexpr Entry entries[] = {{Backlog, "Backlog"},   {ToDo, "ToDo"}, {InProgress, "InProgress"},
                                        {ToVerify, "ToVerify"}, {Done, "Done"}, {Declined, "Declined"}};
    static constexpr Value fallback = Backlog;
};
