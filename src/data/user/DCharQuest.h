#pragma once
#include "core/NamedEnum.h"

struct QuestData;

/// The places of a character's quest list; each holds one quest at most.
NAMED_ENUM(eQuestPositionType, int,
    NONE = -1,
    MAIN = 0,
    SUB_1 = 1,
    SUB_2 = 2,
    TUTORIAL = 3,
    PORTAL_QUEST = 4,
    HIDDEN_PORTAL_QUEST = 5,
    JOB = 6,
)

/// A quest that the playing character holds.
struct DCharQuest {
    eQuestPositionType PosType = eQuestPositionType::MAIN;
    const QuestData* Data = nullptr;
};
