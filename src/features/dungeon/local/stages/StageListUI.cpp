/*
 * Keeps a row of stage slots in step with the selected tab and shows the details of one selected
 * stage. Tab changes, level changes and, by default, a new day lead to OnTab(), where a derived
 * window gets its stages and passes them to ShowStages(). That method refills the slots and calls
 * Select(), which ends in Refresh() and the derived ShowButtons(). The same index is used for
 * stages and slots.
 */
#include "features/dungeon/local/stages/StageListUI.h"

#include "features/dungeon/DungeonTerms.h"
#include "features/dungeon/local/LocalGameCommands.h"
#include "features/dungeon/local/stages/DayDungeonSlotUIView.h"
#include "features/dungeon/select/DungeonSuggestInfoTemplate.h"
#include "game/Window.h"
#include "game/character/player/PlayerHPPotion.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/ui/framework/windows/Follow.h"

static constexpr int EntriesText = 262959, DifficultyText = 260140;

void StageListUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("Tabs", Tabs);
    f("background", background);
    f("StartButton", StartButton);
    f("CanntButton", CanntButton);
    f("slotPrefeb", slotPrefeb);
    f("slotViews", slotViews);
    f("detail", detail);
    f("SelectTitleText", SelectTitleText);
    f("SelectLevelText", SelectLevelText);
    f("PlayCountText", PlayCountText);
    f("dungeonSuggest", dungeonSuggest);
    f("gifts", gifts);
    f.Action("Start", &StageListUI::EnterTheDungeon);
    f.Action("Leave", &StageListUI::OnClickCloseBtn);
}

void StageListUI::OnWake() {
    Tabs->OnChange.Add(this, [this](auto) { OnTab(Tabs->SelectedIndex()); });
    DayResetAction().Add(this, [this] { OnNewDay(); });
    Follow(this, [] { return OwnData().Level(); }, [this] { OnTab(Tabs->SelectedIndex()); });
    PlayerHPPotion::ResetPotion();
}

void StageListUI::OnNewDay() { OnTab(Tabs->SelectedIndex()); }

void StageListUI::ShowStages(const Stages& shown, int selected) {
    stages = InfiniteTowerDataManager::GetDungeonDataList(shown);
    // Without this reset, Select() would return early when the new list selects the same index as
    // the old one, and the old stage's details would stay.
    selectSlotIndex = -1;
    // Slots are reused and not destroyed: with 5 slots and 3 stages, slots 3 and 4 are hidden
    // below. The handler's index is size minus 1 because the slot has already been added.
    while (slots.size() < stages.size()) {
        const auto slot = slots.emplace_back(Instantiate(slotPrefeb, slotViews));
        slot->OnSelectEvent.Add(this, [this, index = static_cast<int>(slots.size()) - 1] {
            Select(index);
            // Set on a tap alone, so that an automatic selection doesn't replace the player's own
            // choice.
            chosen = Selected();
        });
    }
    for (size_t i = 0; i < slots.size(); i++) {
        slots[i]->Object().SetActive(i < stages.size());
        if (i >= stages.size()) continue;
        slots[i]->Init(stages[i], LockText(static_cast<int>(i)));
        slots[i]->Lock(!IsQualified(*stages[i].stageData));
        slots[i]->Select(false);
    }
    detail->SetActive(!stages.empty());
    // Returns before the clamp below, which needs at least one stage to have a valid range.
    if (stages.empty()) {
        StartButton->SetActive(false);
        CanntButton->SetActive(true);
        return;
    }
    // The player's choice comes first, then the index passed in, then the last unlocked stage.
    // Counting finds that stage if unlocked ones come first: 3 unlocked give index 2, and none
    // give -1, which the clamp turns into 0.
    const auto kept = std::ranges::find(stages, chosen, &LocalDungeonDatas::stageData);
    if (kept != stages.end()) selected = static_cast<int>(kept - stages.begin());
    else if (selected < 0)
        selected = static_cast<int>(std::ranges::count_if(shown, [this](auto each) { return IsQualified(*each); })) - 1;
    Select(std::clamp(selected, 0, static_cast<int>(stages.size()) - 1));
}

void StageListUI::Select(int index) {
    if (index == selectSlotIndex) return;
    selectSlotIndex = index;
    for (int i = 0; i < std::ssize(slots); i++) slots[i]->Select(i == index);
    const LocalDungeonDatas& stage = stages[index];
    background->SetSprite(PictureOf(*stage.stageData));
    SelectTitleText->SetText(TitleOf(index));
    // The text has no colon, but these windows need a colon after it.
    SelectLevelText->SetText(cText::GetText(DifficultyText) + ": " + Difficulty::Text(static_cast<int>(stage.diff)));
    dungeonSuggest->Init(stage);
    gifts->Show(stage.stageData->GetGifts());
    Refresh();
}

// Also suits a change in entries alone, such as a purchase, since it leaves the selection as it
// is.
void StageListUI::Refresh() {
    PlayCountText->SetText(DungeonTerms::EntriesText(EntriesText, Own().curPoint, Own().maxPoint));
    ShowButtons();
}

void StageListUI::Enter(eLocalGameType type) {
    // Needs a selected stage, as the pointer is dereferenced here. It is fetched before Close()
    // because it comes from this window's state.
    const InfiniteTowerData& stage = *Selected();
    Close();
    LocalGameCommands::StartLocalGame(stage, type);
}

void StageListUI::OnClickCloseBtn() {
    LocalGameCommands::LeaveIfInside();
    Close();
}

// Going back takes the same path as the Leave action, so LeaveIfInside() runs here too.
bool StageListUI::OnClickBackBtn() {
    OnClickCloseBtn();
    return false;
}
