#pragma once
#include "ground/data/tables/npcs/NpcTalkData.h"
#include "ground/data/tables/npcs/eNPCEventType.h"

#include <array>
#include <vector>

struct SoundConditionData;

/// The lines of one talk, in order. A talk that the NPC doesn't have is one line whose Message_id is 0.
using NpcTalk = std::vector<const NpcTalkData*>;

/// What the game knows of an NPC, made from its tables.
struct NpcDatas {
    int no = 0;
    std::string icon;
    eNPCEventType type{}; // its most important function
    NpcTalk baseTalkData; // never empty
    NpcTalk mainTalkData, questTalkData;
    std::array<eNPCEventType, 4> evtTypeArr{};
    std::array<NpcTalk, 4> evtTalkArr;
    int m_nSoundEffect = 0; // the sound condition of a touch
    const SoundConditionData* m_nSoundEffectData = nullptr;
};
