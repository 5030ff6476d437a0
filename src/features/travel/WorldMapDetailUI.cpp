#include "features/travel/WorldMapDetailUI.h"

#include "features/travel/VilleageSlot.h"
#include "game/travel/map/WorldMiniMap.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

#include <set>

COMPONENT(WorldMapDetailUI);

static constexpr int LevelsText = 263637;
static constexpr size_t MostDrops = 8;

void WorldMapDetailUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("m_textGroupName", m_textGroupName);
    f("m_textMonsterInfo", m_textMonsterInfo);
    f("m_textItemInfo", m_textItemInfo);
    f("m_recommendationLevel", m_recommendationLevel);
    maps.NameFields(f, "m_ScrollableArea", "m_VilleageSlot");
    f("m_MiniMap", m_MiniMap);
    f.Action("HideUI", &WorldMapDetailUI::HideUI);
}

void WorldMapDetailUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<Window_WorldMap_Detail>(data);
    const WorldMapGroup* group = MapDataManager::Instance()->GetWorldMapGroupByNumber(request.m_nGroupNumber);
    if (!group) return maps.Clear();
    if (group->m_GroupLeader) m_textGroupName->SetText(group->m_GroupLeader->m_strName);

    auto members = group->m_GroupMemberList;
    std::ranges::stable_sort(members, {}, &WorldMapData::m_nGroupIndex);
    Ref<VilleageSlot> chosen;
    maps.Fill(members, [&](VilleageSlot& slot, const WorldMapData& member) {
        slot.Init(member, Bound(this, [this](VilleageSlot& pressed) { OnClickVilleageSlot(pressed); }));
        const bool holdsPlayer = member.m_nGroupIndex == request.m_nPlayerMarkGroupIndex;
        slot.SetPlayerMark(holdsPlayer);
        if (holdsPlayer || !chosen) chosen = &slot;
    });
    if (chosen) OnClickVilleageSlot(*chosen);
}

void WorldMapDetailUI::OnClickVilleageSlot(VilleageSlot& slot) {
    for (const auto& each : maps.rows) each->SetSelect(each == &slot);
    m_MiniMap->Init(slot.MapData());
    if (slot.MapData()) SelectVilleage(*slot.MapData());
}

static void Append(std::string& names, const std::string& name) { names += (names.empty() ? "" : ",") + name; }

static std::string DropsOf(int mapIndex) {
    const auto items = ItemDataManager::Instance();
    items->MemorizeDropPlaceDic();
    std::string names;
    std::set<int> named;
    if (const auto drops = items->MapDropItemList.find(mapIndex); drops != items->MapDropItemList.end())
        for (const ItemGameData* item : drops->second)
            if (named.size() < MostDrops && named.insert(item->m_nNameId).second) Append(names, item->m_strName);
    return names;
}

static std::string MonstersOf(int mapIndex) {
    std::string names;
    std::set<int> named;
    for (const MOBARRANGE& row : MobArrangeManager::Instance()->mobArrangeDic.All(mapIndex))
        if (named.insert(row.MobID).second) Append(names, MonsterDataManager::Instance()->GetMobData(row.MobID)->name);
    return names;
}

void WorldMapDetailUI::SelectVilleage(const MAPDATA& map) {
    const auto levels = MapDataManager::Instance()->TryGetRecommendationPair(&map);
    m_recommendationLevel->SetText(
        levels ? Format("[F00FF00F]{0} {1} ~ {2}[/c]", cText::GetText(LevelsText), levels->first, levels->second) : "");
    m_textMonsterInfo->SetText(MonstersOf(map.MapIndex));
    m_textItemInfo->SetText(DropsOf(map.MapIndex));
}
