/*
 * Shows the monster book as two linked lists: towns or stats, depending on the filter, and the
 * monsters of the selected entry. Control runs one way: ShowEntries rebuilds the first list and
 * selects its first entry, Select marks it, and ShowMonsters rebuilds the second list. A change of
 * the bag only updates the existing monster slots. Touching a monster opens the detail view.
 */
#include "features/events/books/MonsterBookUI.h"

#include "features/events/books/MonsterBookCounts.h"
#include "features/events/books/MonsterBookSlotTemplate.h"
#include "features/events/books/MonsterBookStatsPopup.h"
#include "features/events/books/MonsterBook_DetailUI.h"
#include "features/travel/VilleageSlot.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/monsters/MonsterBookDataManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"
#include "user/items/OwnBag.h"
#include "user/saved/SaveDataManager.h"

#include <ranges>

COMPONENT(MonsterBookUI);

using BookRow = const MonsterBookData*;

static const MonsterBookDataManager& Book() { return *MonsterBookDataManager::Instance(); }

int MonsterBookCount(const MonsterBookData& entry) {
    const std::map<int, int>& counts = SaveDataManager::Instance()->monsterBookDic;
    // Uses find, since a monster that was never registered has no entry and counts as 0.
    const auto found = counts.find(entry.book_id);
    return found == counts.end() ? 0 : found->second;
}

void MonsterBookUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    monsters.NameFields(f, "scrollableAreaMain", "m_MapSlotTemplate");
    entries.NameFields(f, "scrollableArea", "m_VilleageSlotTemplate");
    f("m_filterMenu", m_filterMenu);
    f("statPopup", statPopup);
    f("detailUI", detailUI);
    f.Action("ShowStats", &MonsterBookUI::ShowStats);
}

void MonsterBookUI::OnWake() {
    // The index passed is ignored, because ShowEntries reads it from the menu itself.
    m_filterMenu->OnChangeSelectIndex.Add(this, [this](int) { ShowEntries(); });
    Follow(this, [] { return OwnBagState(); }, &MonsterBookUI::RefreshSlots);
}

void MonsterBookUI::SetScreen(const OpenRequest& data) {
    // Must come first: the search below goes through the rows created here. It also leaves the
    // first entry selected if no item is requested or no town matches.
    ShowEntries();
    const auto request = std::dynamic_pointer_cast<CreateData>(data);
    const auto* item = request ? request->Get<const ItemGameData*>("Item") : nullptr;
    // Only the list of towns has map data, which the loop below reads without a check.
    if (!item || m_filterMenu->GetSelectIndex() != Area) return;
    const auto& rows = Book().MonsterBookDataList();
    const auto row = std::ranges::find(rows, item->m_nId, &MonsterBookData::need_item_id);
    if (row == std::ranges::end(rows)) return;
    for (const auto& entry : entries.rows)
        if (entry->MapData()->MapIndex == (*row).map_type) return Select(*entry);
}

bool MonsterBookUI::OnClickBackBtn() {
    // Closes one layer per press, the details before the stats. Returning false here leaves the
    // book itself open; only a press with neither layer active reaches the base class.
    for (const auto& above : {Ref(&detailUI->Object()), Ref(&statPopup->Object())})
        if (above->ActiveSelf()) return above->SetActive(false), false;
    return OrvaneUIPopup::OnClickBackBtn();
}

void MonsterBookUI::ShowStats() { statPopup->Activate(); }

// Towns or stats.

const MAPDATA* MonsterBookUI::GetMapDataOrDummy(int mapIndex) {
    static const std::map<int, int> names{
        {90200, 262575}, {90600, 262576}, {91900, 262577}, {92000, 262578}, {91700, 262579}};
    const auto name = names.find(mapIndex);
    if (name == names.end()) return MapDataManager::Instance()->GetMAPDataByMapIndex(mapIndex);
    // The map indices listed above take their name from a text instead of the map table. The
    // object belongs to `dummies`, is created at the first call and filled again at later ones, so
    // callers must not delete it.
    MAPDATA& map = dummies[mapIndex];
    map.MapIndex = mapIndex;
    map.Name = cText::GetText(name->second);
    return &map;
}

void MonsterBookUI::ShowEntries() {
    const auto select = Bound(this, [this](VilleageSlot& touched) { Select(touched); });
    if (m_filterMenu->GetSelectIndex() == Option) {
        // The upper bound is exclusive, so MoveSpeed gets no entry of its own; RowsOf adds its
        // monsters to those of CriPoint.
        entries.Show(std::views::iota(1, static_cast<int>(MonsterBookOptionType::MoveSpeed)), select);
    } else {
        std::vector<const MAPDATA*> towns;
        // Skips a town index of 0 and towns without data, since an entry is initialized with a
        // reference.
        for (const int town : Book().GetLeaderMapList())
            if (const MAPDATA* map = town ? GetMapDataOrDummy(town) : nullptr) towns.push_back(map);
        entries.Fill(towns, [&](VilleageSlot& entry, const MAPDATA* town) { entry.Init(*town, select); });
    }
    entries.scrollArea->SetValue(0);
    if (!entries.rows.empty()) Select(*entries.rows[0]);
}

void MonsterBookUI::Select(VilleageSlot& chosen) {
    // Compares addresses, so selecting one entry also clears the others.
    for (const auto& entry : entries.rows) entry->SetSelect(entry == &chosen);
    ShowMonsters(chosen);
}

// Monsters.

static std::vector<BookRow> RowsOf(const VilleageSlot& entry) {
    std::vector<BookRow> rows;
    // An entry without map data stands for a stat, and only then is its `option` read.
    if (const MAPDATA* town = entry.MapData()) {
        for (const MonsterBookData& row : Book().GetMonsterBookDataList(town->MapIndex)) rows.push_back(&row);
    } else {
        using enum MonsterBookOptionType;
        const auto option = static_cast<MonsterBookOptionType>(entry.option);
        rows = Book().GetMonsterBookDataList(option);
        // Appended before sorting, so the monsters of both stats are mixed by level instead of
        // following each other.
        if (option == CriPoint) std::ranges::copy(Book().GetMonsterBookDataList(MoveSpeed), std::back_inserter(rows));
    }
    // Stable, so monsters of the same level keep their previous order: levels 20, 5, 20 become 5,
    // 20, 20, with the first 20 still ahead of the second.
    std::ranges::stable_sort(
        rows, {}, [](BookRow row) { return MonsterDataManager::Instance()->GetMobData(row->monster_id)->stat.level; });
    return rows;
}

void MonsterBookUI::ShowMonsters(const VilleageSlot& entry) {
    const auto open = Bound(this, [this](MonsterBookSlotTemplate& touched) { detailUI->Open(*touched.Data()); });
    monsters.Fill(RowsOf(entry), [&](MonsterBookSlotTemplate& slot, BookRow row) {
        const MAPDATA* map = entry.MapData();
        // Under a town, all slots show that town's name, including a name from GetMapDataOrDummy.
        // Under a stat, the monsters can come from different maps, so each row's own map is looked
        // up.
        slot.Init(*row, map ? map : MapDataManager::Instance()->GetMAPDataByMapIndex(row->map_index), open);
    });
    monsters.scrollArea->SetValue(0);
    OnEndMosterListLoad(this);
}

// Updates the slots in place, so the selection and the scroll position stay as they are when the
// bag changes.
void MonsterBookUI::RefreshSlots() {
    for (const auto& slot : monsters.rows) slot->SetRegisterable();
}
