/*
 * Ties each member of the unlock list to the key its data uses, working down from the list through
 * an entry to that entry's NPC.
 */
#include "ground/core/config/ContentsInfo.h"

#include "engine/Fields.h"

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
