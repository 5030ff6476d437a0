#include "game/travel/map/MarkHolder.h"

#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/npc/NpcControl.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/npcs/NpcDatas.h"

COMPONENT(MarkHolder);

void MarkHolder::NameFields(Fields& f) { f("markTemplate", markTemplate); }

Ref<SceneObject> MarkHolder::Add(Vector2 place, const std::string& sprite) {
    const auto mark = Instantiate(markTemplate, &Object());
    mark->SetLocalPosition({place.x, place.y, 0});
    if (!sprite.empty()) mark->GetInChildren<Kit2dSprite>(true)->SetSprite(sprite);
    mark->SetActive(true); // must come last: a mark bobs around the place where it is activated
    return mark;
}

void MarkHolder::Clear() {
    while (Object().ChildCount() > 0) DestroyNow(Object().Child(0));
}

static int MarkNumber(const NpcControl& npc, MarkedOn map) {
    using enum eNPCEventType;
    static constexpr struct {
        eNPCEventType type;
        int onMinimap, onWorldMap;
    } Marks[] = {
        {NONE, 0, 0},
        {ITEM_SHOP_BUY, 1, 1},
        {ITEM_SHOP_SELL, 1, 1},
        {STORAGE, 2, 2},
        {RESTORE_HP, 4, 4},
        {CRAFT_COSTUME, 5, 5},
        {CRAFT_EQUIP, 5, 5},
        {CRAFT_FURNI, 5, 5},
        {CRAFT_EVENT, 5, 0},
        {CRAFT_FOOD, 5, 0},
        {CRAFT_GUILD, 5, 0},
        {TOWN_WARP, 6, 6},
        {FURNI_SHOP_BUY, 7, 7},
        {HOUSING_RANKING, 7, 0},
        {NIGHTMARE_QUEST_BLACK, 11, 0},
        {NIGHTMARE_QUEST_WHITE, 11, 0},
    };
    const bool minimap = map == MarkedOn::Minimap;
    if (const auto& quests = npc.QuestData) {
        if (quests->isExistCompleteQuest()) return 8;
        if (quests->isExistRequestQuest()) return 9;
        if (quests->isExistAcceptableSubQuest()) return 10;
    }
    for (const auto& row : Marks)
        if (row.type == npc.NpcDat->type) return minimap ? row.onMinimap : row.onWorldMap;
    if (minimap)
        Debugs::LogErrorFormat("Cannot find npc map mark : Unknown type({0})", static_cast<int>(npc.NpcDat->type));
    return 0;
}

std::string NpcMarkOf(const NpcControl& npc, MarkedOn map) { return Format("minimap_npc_{0}", MarkNumber(npc, map)); }
