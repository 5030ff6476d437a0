/*
 * Ranks the functions of an NPC by fixed numbers, so a shop that sells to the player (15) wins
 * over storage (5).
 */
#include "core/util/CommonUtilQuests.h"

#include "data/tables/npcs/eNPCEventType.h"
#include "engine/Format.h"
#include "ui/framework/OrvaneUIManager.h"

int CommonUtil::GetNpcEventPriority(eNPCEventType type) {
    using enum eNPCEventType;
    // There is no default, so compilers can warn about a new type without a rank. A value outside
    // the list falls through to the popup and ranks like NONE.
    switch (type) {
    case NONE: return 0;
    case JOB_ADVANCE: return 1;
    case HOUSING_RANKING: return 2;
    case FURNI_SHOP_SELL: return 3;
    case FURNI_SHOP_BUY: return 4;
    case STORAGE: return 5;
    case CRAFT_EVENT: return 6;
    case CRAFT_FURNI: return 7;
    case CRAFT_COSTUME: return 8;
    case CRAFT_EQUIP: return 9;
    case CRAFT_FOOD: return 10;
    case CRAFT_GUILD: return 11;
    case RESTORE_HP: return 12;
    case TOWN_WARP: return 13;
    case ITEM_SHOP_SELL: return 14;
    case ITEM_SHOP_BUY: return 15;
    case NIGHTMARE_QUEST_BLACK:
    case NIGHTMARE_QUEST_WHITE: return 16;
    }
    OrvaneUIManager::DebugBreakPopup(Format("Unknown npc event type. ({0})", static_cast<int>(type)));
    return 0;
}
