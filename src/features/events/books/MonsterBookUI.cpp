#include "features/events/books/MonsterBookUI.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"

#include "app/settings/SaveDataManager.h"
#include "features/events/books/MonsterBookCounts.h"
#include "features/events/books/MonsterBookSlotTemplate.h"
#include "features/events/books/MonsterBookStatsPopup.h"
#include "features/events/books/MonsterBook_DetailUI.h"
#include "game/Window.h"
#include "game/world/map/VilleageSlot.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/monsters/MonsterBookDataManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"

COMPONENT(MonsterBookUI);

using Row = const MonsterBookData*;

static const MonsterBookDataManager& Book() { return *MonsterBookDataManager::Instance(); }

int MonsterBookCount(const MonsterBookData& entry) {
    const auto& counts = SaveDataManager::Instance()->monsterBookDic;
    const auto found = counts.find(entry.book_id);
    return found == counts.end() ? 0 : found->second;
}

void MonsterBookUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("scrollableAreaMain", scrollableAreaMain);
    f("scrollableArea", scrollableArea);
    f("m_MapSlotTemplate", m_MapSlotTemplate);
    f("m_VilleageSlotTemplate", m_VilleageSlotTemplate);
    f("m_filterMenu", m_filterMenu);
    f("statPopup", statPopup);
    f("detailUI", detailUI);
    f.Action("ShowStats", &MonsterBookUI::ShowStats);
}

void MonsterBookUI::OnWake() {
    m_filterMenu->OnChangeSelectIndex.Add(this, [this](int) { ShowEntries(); });
}

void MonsterBookUI::SetScreen(const OpenRequest& data) {
    ShowEntries();
    const auto request = std::dynamic_pointer_cast<CreateData>(data);
    const auto* item = request ? request->Get<const ItemGameData*>("Item") : nullptr;
    if (!item || m_filterMenu->GetSelectIndex() != Area) return;
    const auto& rows = Book().MonsterBookDataList();
    const auto row = std::ranges::find(rows, item->m_nId, &MonsterBookData::need_item_id);
    if (row == std::ranges::end(rows)) return;
    for (const auto& entry : entries)
        if (entry->MapData()->MapIndex == (*row).map_type) return Select(*entry);
}

bool MonsterBookUI::OnClickBackBtn() {
    for (const auto& above : {Ref(&detailUI->Object()), Ref(&statPopup->Object())})
        if (above->ActiveSelf()) return above->SetActive(false), false;
    return OrvaneUIPopup::OnClickBackBtn();
}

void MonsterBookUI::ShowStats() { statPopup->Activate(); }

// Towns or stats.

const MAPDATA* MonsterBookUI::GetMapDataOrDummy(int mapIndex) {
    static const std::map<int, int> names{{90200, 262575}, {90600, 262576}, {91900, 262577}, {92000, 262578}, {91700, 262579}};
    const auto name = names.find(mapIndex);
    if (name == names.end()) return MapDataManager::Instance()->GetMAPDataByMapIndex(mapIndex);
    MAPDATA& map = dummies[mapIndex];
    map.MapIndex = mapIndex;
    map.Name = cText::GetText(name->second);
    return &map;
}

void MonsterBookUI::ShowEntries() {
    const auto pool = SlotPoolManager::Instance();
    pool->MemorizeInstanceList(entries);
    const auto add = [&](const auto& what) {
        const auto entry = entries.emplace_back(pool->GetInstance(m_VilleageSlotTemplate));
        entry->Init(what, Bound(this, [this](VilleageSlot& touched) { Select(touched); }));
        entry->Object().SetParent(scrollableArea->contentContainer, false);
        entry->Object().SetLayerOfTree(Object().layer);
        entry->Object().SetLocalScale({0.7f, 0.7f, 1});
        entry->Object().SetLocalPosition({});
        SlotPoolManager::UpdateUIItem(entry->GetPoolButtonList());
    };
    if (m_filterMenu->GetSelectIndex() == Option)
        for (int option = 1; option < static_cast<int>(MonsterBookOptionType::MoveSpeed); option++) add(option);
    else
        for (const int town : Book().GetLeaderMapList())
            if (const MAPDATA* map = town ? GetMapDataOrDummy(town) : nullptr) add(*map);
    pool->RemoveMemorizeList(m_VilleageSlotTemplate);
    scrollableArea->SetValue(0);
    if (!entries.empty()) Select(*entries[0]);
}

void MonsterBookUI::Select(VilleageSlot& chosen) {
    for (const auto& entry : entries) entry->SetSelect(entry == &chosen);
    ShowMonsters(chosen);
}

// Monsters.

static std::vector<Row> RowsOf(const VilleageSlot& entry) {
    std::vector<Row> rows;
    if (const MAPDATA* town = entry.MapData()) {
        for (const MonsterBookData& row : Book().GetMonsterBookDataList(town->MapIndex)) rows.push_back(&row);
    } else {
        using enum MonsterBookOptionType;
        const auto option = static_cast<MonsterBookOptionType>(entry.option);
        rows = Book().GetMonsterBookDataList(option);
        if (option == CriPoint) std::ranges::copy(Book().GetMonsterBookDataList(MoveSpeed), std::back_inserter(rows));
    }
    std::ranges::stable_sort(rows, {}, [](Row row) {
        return OrvaneDataManager::monsterDataManager->GetMobData(row->monster_id)->stat.level;
    });
    return rows;
}

void MonsterBookUI::ShowMonsters(const VilleageSlot& entry) {
    const auto pool = SlotPoolManager::Instance();
    pool->MemorizeInstanceList(m_MapSlotList);
    for (const Row row : RowsOf(entry)) {
        const auto slot = m_MapSlotList.emplace_back(pool->GetInstance(m_MapSlotTemplate));
        const MAPDATA* map = entry.MapData();
        slot->Init(*row, map ? map : MapDataManager::Instance()->GetMAPDataByMapIndex(row->map_index),
                   Bound(this, [this](MonsterBookSlotTemplate& touched) { detailUI->Open(*touched.Data()); }));
        slot->Object().SetParent(scrollableAreaMain->contentContainer, false);
        slot->Object().SetLayerOfTree(Object().layer);
        slot->Object().SetLocalPosition({});
        SlotPoolManager::UpdateUIItem(slot->GetPoolButtonList());
    }
    pool->RemoveMemorizeList(m_MapSlotTemplate);
    scrollableAreaMain->SetValue(0);
    OnEndMosterListLoad(this);
}

void MonsterBookUI::RefreshSlots() {
    for (const auto& slot : m_MapSlotList) slot->SetRegisterable();
}

void MonsterBookUI::OnDestroy() {
    if (const auto pool = SlotPoolManager::Instance()) {
        pool->RemoveInstanceList(m_MapSlotList);
        pool->RemoveInstanceList(entries);
    }
    OrvaneUIPopup::OnDestroy();
}
