/*
 * Describes a list of entries, each pairing a kind of content with a level, a way to open it, and
 * a UI key and NPC as possible targets.
 */
#pragma once
#include "ground/core/NamedEnum.h"

#include <vector>

class Fields;

/// Features that unlock at a character level, and how to reach each of them.
struct ContentsInfo {
    NAMED_MEMBER_ENUM(ContentsType, int, Party, Friend, Achieve, PetBook, MonsterBook, ItemBook, Dungeon, Guild,
                      LocalDungeon, Exchange, Wedding, Elysion)
    NAMED_MEMBER_ENUM(ExecuteType, int, UI, NPC, HARDCORD)
    struct NPCInfo {
        int id = 0, mapId = 0;
        void NameFields(Fields& f);
    };
    struct Data {
        ContentsType content{};
        int activationLevel = 0;
        ExecuteType executeType{};
        int uiKey = 0;
        NPCInfo npcInfo;
        int contentsNameID = 0;
        void NameFields(Fields& f);
    };
    // May hold several entries for one content; ContentsOpenSetting::Setting::GetEnumerable keeps
    // the first, so the order matters.
    std::vector<Data> contentsSettingList;
    void NameFields(Fields& f);
};
