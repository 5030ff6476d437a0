/*
 * Maps each NPC function to its priority, icons and text ids through one constant table. Of
 * searches the rows by type and falls back to the first one, so callers get a valid row for any
 * value. GetNpcEventPriority detects that fallback and logs it, while GetNpcTypeIcon silently uses
 * the icon of NONE.
 */
#include "ground/data/tables/npcs/NpcKind.h"

#include "engine/Format.h"
#include "ground/data/tables/npcs/eNPCEventType.h"

// Priorities are unique except for the two nightmare quests, which share 16; if an NPC has both,
// Derive keeps the one in the earlier slot.
const NpcKind& NpcKind::Of(eNPCEventType type) {
    using enum eNPCEventType;
    // clang-format off
    static constexpr NpcKind kinds[] = {
        {NONE,                  0,  "scene_icon_84",  "scene_icon_84",  260354, 0},
        {ITEM_SHOP_BUY,         15, "scene_icon_83",  "scene_icon_83",  260355, 262108},
        {ITEM_SHOP_SELL,        14, "scene_icon_83",  "scene_icon_83",  260355, 262108},
        {STORAGE,               5,  "scene_icon_155", "scene_icon_155", 260356, 262109},
        {RESTORE_HP,            12, "scene_icon_81",  "scene_icon_81",  260357, 262110},
        {CRAFT_COSTUME,         8,  "scene_icon_82",  "scene_icon_82",  260358, 262111},
        {CRAFT_EQUIP,           9,  "scene_icon_82",  "scene_icon_82",  260358, 262111},
        {CRAFT_FURNI,           7,  "scene_icon_82",  "scene_icon_82",  260358, 262111},
        {TOWN_WARP,             13, "scene_icon_80",  "scene_icon_80",  260359, 262112},
        {FURNI_SHOP_BUY,        4,  "scene_icon_157", "scene_icon_157", 260938, 262113},
        {FURNI_SHOP_SELL,       3,  "scene_icon_84",  "scene_icon_157", 260938, 262113},
        {JOB_ADVANCE,           1,  "scene_icon_156", "scene_icon_156", 260954, 262114},
        {HOUSING_RANKING,       2,  "scene_icon_84",  "scene_icon_157", 262918, 262115},
        {CRAFT_EVENT,           6,  "scene_icon_84",  "scene_icon_82",  262919, 262116},
        {CRAFT_FOOD,            10, "scene_icon_82",  "scene_icon_82",  263554, 263555},
        {CRAFT_GUILD,           11, "scene_icon_82",  "scene_icon_82",  263550, 263551},
        {NIGHTMARE_QUEST_BLACK, 16, "morp_seed_l",    "morp_seed_l",    269457, 269482},
        {NIGHTMARE_QUEST_WHITE, 16, "morp_seed_l",    "morp_seed_l",    269457, 269482},
    };
    // clang-format on
    for (const NpcKind& kind : kinds)
        if (kind.type == type) return kind;
    // NONE must stay the first row, or unknown types would get the data of a real function.
    return kinds[0];
}

int CommonUtil::GetNpcEventPriority(eNPCEventType type) {
    const NpcKind& kind = NpcKind::Of(type);
    // A different type in the row means that Of fell back. The priority is then 0, so an unknown
    // type can't displace another function in Derive.
    if (kind.type != type) PlatformLog::Error(Format("Unknown npc event type. ({0})", static_cast<int>(type)));
    return kind.priority;
}

std::string CommonUtil::GetNpcTypeIcon(eNPCEventType type) { return NpcKind::Of(type).plateIcon; }
