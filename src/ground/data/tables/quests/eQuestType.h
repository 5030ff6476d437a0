#pragma once
#include "ground/core/NamedEnum.h"

/// The type of a row in the quest table. Rows with the two types of package data aren't quests.
NAMED_ENUM(eQuestType, int,
    NONE = 0,
    MAIN = 1,
    SUB = 2,
    TUTORIAL = 3,
    FIELD_OPEN = 4,
    HIDDEN_FIELD_OPEN = 5,
    JOB = 6,
    DAILY = 7,
    EVENT = 8,
    MISSION = 9,
    QUEST_REWARD_PACKAGE_DATA = 10,
    LEVEL_REWARD_PACKAGE_DATA = 11,
    EMPTY = 12,
    GUIDE_ACHIEVE_DATA = 13,
    NIGHTMARE = 14,
    COUNT = 15,
)
