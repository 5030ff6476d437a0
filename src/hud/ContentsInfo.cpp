/*
 * Names the fields of the content settings for loading, from the list down to each entry and its
 * NPC, and gives the enum values their text names. The names are found by position, so each array
 * must keep the order of its enum.
 */
#include "hud/ContentsInfo.h"

#include "engine/Fields.h"

std::string_view EnumName(ContentsInfo::ContentsType type) {
    static constexpr std::string_view names[] = {"Party",        "Friend",   "Achieve", "PetBook",
                                                 "MonsterBook",  "ItemBook", "Dungeon", "Guild",
                                                 "LocalDungeon", "Exchange", "Wedding", "Elysion"};
    const auto place = static_cast<size_t>(type);
    // The names have the places 0 to 11, so 8 gives "LocalDungeon" and 12 an empty name. A
    // negative value becomes a huge place in the conversion and gives an empty name too.
    return place < std::size(names) ? names[place] : "";
}
std::string_view EnumName(ContentsInfo::ExecuteType type) {
    static constexpr std::string_view names[] = {"UI", "NPC", "HARDCORD"};
    const auto place = static_cast<size_t>(type);
    return place < std::size(names) ? names[place] : "";
}

void ContentsInfo::NameFields(Fields& f) { f("contentsSettingList", contentsSettingList); }

void ContentsInfo::Data::NameFields(Fields& f) {
    f("content", content);
    f("activationLevel", activationLevel);
    f("executeType", executeType);
    f("uiKey", uiKey);
    f("npcInfo", npcInfo);
    f("contentsNameID", contentsNameID);
}

void ContentsInfo::NPCInfo::NameFields(Fields& f) {
    f("id", id);
    f("mapId", mapId);
}
