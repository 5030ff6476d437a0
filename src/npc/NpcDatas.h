#pragma once
#include <vector>

/// One line of an NPC's talk.
struct NpcTalkData {
    int No = 0;
    int NpcName_id = 0; // text id
};

/// What the game knows of an NPC, made from its tables.
struct NpcDatas {
    int no = 0;
    std::vector<const NpcTalkData*> baseTalkData; // never empty
};
