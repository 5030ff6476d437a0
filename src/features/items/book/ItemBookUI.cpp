/*
 * Lists the visible item groups for a pair of tabs. The side tab picks a row of Tabs and the main
 * tab an entry in it; together they form the key under which the item tables keep the groups.
 * Changes of either tab end in Repaint, which skips a key it has already shown, so the repeated
 * calls during a section change do no extra work.
 */
#include "features/items/book/ItemBookUI.h"

#include "engine/Pixels.h"
#include "features/items/bag/slots/ItemSlotPanel.h"
#include "game/Window.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/Follow.h"
#include "user/items/UserItemData.h"

COMPONENT(ItemBookUI);

static constexpr int MostGrades = 6;
static constexpr float BesideTheTabs = 28;

namespace {

struct Tab {
    int key; // an item type, or the index of a range of other items
    int text;
};

// clang-format off
const std::vector<Tab> Tabs[] = { // indexed by E_ITEMBOOK_GROUP
    {{5, 261069},  {4, 261068},  {10, 261074}},
    {{1, 261065},  {2, 261066},  {3, 261067},  {13, 261077}},
    {{6, 261070},  {7, 261071},  {11, 261075}, {14, 261103}},
    {{8, 261072},  {9, 261073},  {12, 261076}},
    {{15, 261079}, {16, 261080}, {17, 261081}, {18, 261082}},
    {{19, 261083}, {20, 261084}, {21, 261085}, {62, 262613}},
    {{0, 261104},  {1, 261105},  {2, 261089}},
};
// clang-format on

} // namespace

void ItemBookUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("m_SideTapGroup", m_SideTapGroup);
    f("m_MainTapGroup", m_MainTapGroup);
    panels.NameFields(f, "m_MainScroll", "m_ItemSlotPanelTemplate");
}

void ItemBookUI::OnWake() {
    m_SideTapGroup->OnChange.Add(this, [this](auto) { ChangeSection(); });
    m_MainTapGroup->OnChange.Add(this, [this](auto) { Repaint(); });
    Follow(this, [this] { return RoomForTabs(); }, &ItemBookUI::LayTabs); // there is less space in portrait
}

void ItemBookUI::SetScreen(const OpenRequest&) {
    m_SideTapGroup->SetSelectedIndex(0);
    m_MainTapGroup->SetSelectedIndex(0);
    ChangeSection();
}

void ItemBookUI::ChangeSection() {
    const int section = m_SideTapGroup->SelectedIndex();
    if (section < 0) return; // no tab is selected during a change
    const std::vector<Tab>& tabs = Tabs[section];
    // Sections differ in length: index 3 is valid in section 1 but would run past the three tabs
    // of section 0 when Repaint reads Tabs.
    m_MainTapGroup->SetSelectedIndex(0);
    LayTabs();
    for (size_t i = 0; i < tabs.size(); i++) m_MainTapGroup->SetText(static_cast<int>(i), tabs[i].text);
    Repaint();
}

float ItemBookUI::RoomForTabs() const {
    return RoomOf(m_MainTapGroup->Object()).width * PixelsPerUnit - BesideTheTabs;
}

void ItemBookUI::LayTabs() {
    // The index can be negative during a change; the first section then stands in, so that Tabs is
    // never read before its start.
    const int section = std::max(0, m_SideTapGroup->SelectedIndex());
    m_MainTapGroup->SetDynamicTab(static_cast<int>(std::size(Tabs[section])), RoomForTabs(), 4, false);
}

static void OpenDetail(Ref<CommonSlot> slot) {
    if (!OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_ITEMBOOK_DETAIL))
        CommonSlot::OpenItemBookUI(slot);
}

void ItemBookUI::Repaint() {
    const int section = m_SideTapGroup->SelectedIndex(), tab = m_MainTapGroup->SelectedIndex();
    if (section < 0 || tab < 0) return;
    // Section 1 with tab 3 gives "1_13", as the fourth entry of that row has key 13.
    const std::string key = Format("{0}_{1}", section, Tabs[section][static_cast<size_t>(tab)].key);
    // The exchange stores the new key and returns the old one, so an unchanged tab keeps its rows
    // and scroll position.
    if (std::exchange(m_strCurrDicKey, key) == key) return;

    std::vector<const ItemBookDataGroup*> shown;
    const auto& book = ItemDataManager::Instance()->ItemBookGroup_DetailDic;
    // An unknown key leaves the result empty, which clears the list instead of keeping the
    // previous tab's items.
    if (const auto entries = book.find(key); entries != book.end())
        std::ranges::copy_if(entries->second.m_ItemBookList, std::back_inserter(shown),
                             &ItemBookDataGroup::m_isVisible);

    const bool hasGrades = section != static_cast<int>(E_ITEMBOOK_GROUP::ETC);
    const auto grid = panels.scrollArea->contentContainer->Get<Grid>();
    // Items with grades need wide panels, two to a row or one when upright. The rest show a single
    // slot each, so nine or five fit.
    grid->columns = hasGrades ? 2 : 9;
    grid->uprightColumns = hasGrades ? 1 : 5;
    panels.Fill(shown, [&](ItemSlotPanel& panel, const ItemBookDataGroup* entry) {
        panel.Init(entry->m_ItemDataList, OpenDetail, hasGrades ? MostGrades : 1);
        panel.SetTitle(hasGrades);
    });
    panels.scrollArea->SetValue(0);
    // Sent after the panels are filled, so listeners can read ItemSlotPanelList; an unchanged key
    // sends nothing.
    OnEndItemListLoad(this);
}
