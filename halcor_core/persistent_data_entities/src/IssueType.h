/*
 * Defines the kinds of issue, numbered 1 to 7, and pairs each with its name for NamedEnum.
 */
#pragma once

#include "NamedEnum.h"

class IssueType : public NamedEnum<IssueType> {
public:
    enum Value : qint8 {
        Task = 1,
        Subtask = 2,
        Bug = 3,
        Epic = 4,
        Story = 5,
        FeatureRequest = 6,
        MergeRequest = 7
    };

    /* Not explicit, so a bare enumerator can be passed where an IssueType is expected; without an
       argument it gives Task, the same value as the fallback. */
    constexpr IssueType(Value value = Task) : NamedEnum(value) {}

    static constexpr Entry entries[] = {{Task, "Task"},
                                        {Subtask, "Subtask"},
                                        {Bug, "Bug"},
                                        {Epic, "Epic"},
                                        {Story, "Story"},
                                        {FeatureRequest, "FeatureRequest"},
                                        {MergeRequest, "MergeRequest"}};
    static constexpr Value fallback = Task;
};
