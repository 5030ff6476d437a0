/*
 * Runs a stage window with two tabs, where OwnTab() maps the selected tab to the record that
 * supplies its type, entries, price and last stage. Opening the window picks a tab, OnTab()
 * requests that tab's data, and the reply fills the list through ShowStages(), which leads to
 * ShowButtons(). Buying and starting act on the tab that is selected when the button is pressed.
 */
#include "features/dungeon/local/stages/ExpDungeonMainUI.h"

#include "features/dungeon/local/LocalGameCommands.h"
#include "game/Window.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "user/account/Balance.h"

COMPONENT(ExpDungeonMainUI);

using enum eLocalGameType;

static constexpr int OpensAtLevelText = 262968, BuyText = 262967;

void ExpDungeonMainUI::NameFields(Fields& f) {
    StageListUI::NameFields(f);
    f("GachaButtonActive", GachaButtonActive);
    f("GachaButtonDeactive", GachaButtonDeactive);
    f("moreText", moreText);
    f.Action("Buy", &ExpDungeonMainUI::BuyTrialTicket);
}

PlayerLocalGameData_Resource& ExpDungeonMainUI::OwnTab() const {
    return Tabs->SelectedIndex() == 0 ? OwnLocalGames->elly : OwnLocalGames->exp;
}
PlayerLocalGameData& ExpDungeonMainUI::Own() const { return OwnTab(); }

void ExpDungeonMainUI::SetScreen(const OpenRequest& data) {
    const auto* request = dynamic_cast<const CreateData*>(data.get());
    // A SHOWING_TAB value in the request wins over the window type and the dungeon entered last.
    if (request && request->data.contains("SHOWING_TAB")) return SetTab(request->GetValue<int>("SHOWING_TAB"));
    const bool ofElly = UIType == UIControlType::WINDOW_ELLY_DUNGEON || OwnData().LastEnterDungeonType == ELLY_DUNGEON;
    SetTab(ofElly ? 0 : 1);
}

void ExpDungeonMainUI::SetTab(int tab) {
    // When the tab is already selected, OnTab() is called directly, so loading the list doesn't
    // depend on a change event from Tabs.
    if (Tabs->SelectedIndex() == tab) OnTab(tab);
    else Tabs->SetSelectedIndex(tab);
}

void ExpDungeonMainUI::OnTab(int index) {
    if (index < 0) return;
    LocalGameCommands::RequestLocalGame_Info(OwnTab().type, Bound(this, [this, index] {
        // OwnTab() below reads the tab selected now, so a late reply for tab 0 would otherwise
        // fill tab 1 before tab 1's own reply.
        if (Tabs->SelectedIndex() != index) return; // the player has changed the tab
        const auto& shown =
            InfiniteTowerDataManager::Instance()->GetStageDataList(OwnTab().type, eLocalGameDataSortType::ED_LEVEL);
        ShowStages(shown, OwnTab().lastEnterDungeon);
    }));
}

bool ExpDungeonMainUI::IsQualified(const InfiniteTowerData& stage) const { return OwnData().Level() >= stage.ed_level; }

std::string ExpDungeonMainUI::LockText(int index) const {
    return FilledText(OpensAtLevelText, {{ReplacingValueType::LEVEL, stages[index].lvLimit}});
}

void ExpDungeonMainUI::ShowButtons() {
    // A locked stage gets CanntButton alone. With an open stage and curPoint 0, canBuy decides
    // between the active and the inactive purchase button.
    const bool isOpen = Selected() && IsQualified(*Selected()), hasEntry = Own().curPoint >= 1;
    const bool canBuy = OwnTab().canBuyCnt();
    CanntButton->SetActive(!isOpen);
    StartButton->SetActive(isOpen && hasEntry);
    GachaButtonActive->Object().SetActive(isOpen && !hasEntry && canBuy);
    moreText->SetActive(isOpen && !hasEntry && canBuy);
    GachaButtonDeactive->SetActive(isOpen && !hasEntry && !canBuy);
    GachaButtonActive->SetPrice(PayType::DIA, OwnTab().buyPrice());
}

void ExpDungeonMainUI::BuyTrialTicket() {
    const int price = OwnTab().buyPrice();
    if (!IsBuyable(PayType::DIA, price, true)) return;
    const std::string question = FilledText(BuyText, {{ReplacingValueType::COUNT, Own().maxPoint}});
    // The type is captured now, so the purchase stays with the tab whose price was shown, even if
    // the tab changes before the answer.
    const auto buy = Bound(this, [this, type = OwnTab().type] {
        LocalGameCommands::RequestLocalGame_Buy(type, Bound(this, [this](const Record&) { Refresh(); }));
    });
    AskWithPrice(question, price, PayType::DIA, buy);
}

void ExpDungeonMainUI::EnterTheDungeon() {
    if (!Selected() || !Own().CheckPoint(Selected()->ed_level, true)) return;
    // Both values are stored before Enter() closes the window. OnTab() reads the first to select
    // the stage again, and SetScreen() reads the second to pick the tab.
    OwnTab().lastEnterDungeon = selectSlotIndex;
    OwnData().LastEnterDungeonType = OwnTab().type;
    Enter(OwnTab().type);
}
