#pragma once
#include "ground/data/tables/npcs/NpcTalkData.h"
#include "ground/data/tables/npcs/eNPCEventType.h"

#include <array>
#include <vector>

struct SoundConditionData;

/// The lines of a talk, in order. If the NPC doesn't have this talk, it is a single line with the Message_id 0.
using NpcTalk = std::vector<const NpcTalkData*>;

/// The data of an NPC as the game uses it, created from the tables.
struct NpcDatas {
    int no = 0;
    std::string icon;
    eNPCEventType type{}; // the most important of the NPC's functions
    NpcTalk baseTalkData; // never empty
    NpcTalk mainTalkData, questTalkData;
    std::array<eNPCEventType, 4> evtTypeArr{};
    std::array<NpcTalk, 4> evtTalkArr;
    int m_nSoundEffect = 0; // sound condition for when its talk opens
    const SoundConditionData* m_nSoundEffectData = nullptr;
};
