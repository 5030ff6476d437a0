#include "features/dungeon/local/stages/DayDungeonMainUI.h"

#include "engine/Format.h"
#include "features/dungeon/DungeonResetItemConsumer.h"
#include "features/dungeon/local/LocalGameCommands.h"
#include "game/Window.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/data/texts/FilledText.h"

COMPONENT(DayDungeonMainUI);

static constexpr int ClearFirstText = 262958, StageTitleText = 262723, NotTodayText = 263622, NoPassText = 262960,
                     OpensOnText = 925118, NoEntryTodayText = 263588, LockedButtonText = 261830;
static constexpr int Sunday = 1, SundayTab = 6;

static int TabOf(int weekday) { return weekday == Sunday ? SundayTab : weekday - 2; }
static int WeekdayOf(int tab) { return tab == SundayTab ? Sunday : tab + 2; }

PlayerLocalGameData& DayDungeonMainUI::Own() const { return OwnLocalGames->day; }
void DayDungeonMainUI::NameFields(Fields& f) {
    StageListUI::NameFields(f);
    f("CanntText", CanntText);
    f.Action("Reset", &DayDungeonMainUI::onResetChallengeButton);
}

void DayDungeonMainUI::SetScreen(const OpenRequest&) {
    LocalGameCommands::RequestLocalGame_Info(eLocalGameType::DAY_DUNGEON, Bound(this, [this] {
        const int today = TabOf(OwnLocalGames->day.dayType);
        if (Tabs->SelectedIndex() == today) OnTab(today);
        else Tabs->SetSelectedIndex(today);
    }));
}

/// Keeps the selected dungeon, and updates whether it can be entered.
void DayDungeonMainUI::OnNewDay() {
    if (!Selected()) return SetScreen(nullptr);
    LocalGameCommands::RequestLocalGame_Info(eLocalGameType::DAY_DUNGEON,
                                             Bound(this, [this] { OnTab(Tabs->SelectedIndex()); }));
}

void DayDungeonMainUI::OnTab(int index) {
    if (index < 0 || !Own().gsObj) return;
    const eLocalGameDayType day{static_cast<uint8_t>(WeekdayOf(index))};
    ShowStages(InfiniteTowerDataManager::Instance()->GetStageDataList(day, eLocalGameDataSortType::DAY_DUNGEON_DIFF),
               OwnLocalGames->day.lastEnterDiff);
}

bool DayDungeonMainUI::IsQualified(const InfiniteTowerData& stage) const {
    return stage.day_dungeon_diff <= OwnLocalGames->day.Unlocked(stage.day_of_week);
}

bool DayDungeonMainUI::isExpired(const InfiniteTowerData& stage) {
    // in this edition, days begin at 9:00 in server time
    const int later = Project::ContainProjectType(ProjectType::Castor_Global) ? 9 : 0;
    const DateTime now = ServerTime() - TimeSpan(later, 0, 0);
    return stage.day_of_week != static_cast<int>(now.DayOfWeek()) + 1;
}

std::string DayDungeonMainUI::LockText(int index) const {
    return FilledText(ClearFirstText,
                      {{ReplacingValueType::DUNGEON_NAME, StageListUI::TitleOf(std::max(index - 1, 0))}});
}

std::string DayDungeonMainUI::TitleOf(int index) const {
    static constexpr int words[] = {262256, 262257, 262258, 263902};
    return FilledText(StageTitleText, {{ReplacingValueType::DUNGEON_NAME, StageListUI::TitleOf(index)},
                                       {ReplacingValueType::DIFFICULTY, cText::GetText(words[std::min(index, 3)])}});
}

std::string DayDungeonMainUI::PictureOf(const InfiniteTowerData& stage) const {
    return "day_" + std::to_string(TabOf(stage.day_of_week));
}

bool DayDungeonMainUI::CanStart() const {
    return Selected() && !isExpired(*Selected()) && Own().curPoint >= 1 && IsQualified(*Selected());
}

std::string DayDungeonMainUI::WhyNot(const InfiniteTowerData& stage) const {
    constexpr int sunday = 260024, monday = 260018;
    const int day = stage.day_of_week == Sunday ? sunday : monday + TabOf(stage.day_of_week);
    if (isExpired(stage)) return Format(cText::GetText(OpensOnText), cText::GetText(day));
    return cText::GetText(IsQualified(stage) ? NoEntryTodayText : LockedButtonText);
}

void DayDungeonMainUI::ShowButtons() {
    StartButton->SetActive(CanStart());
    CanntButton->SetActive(!CanStart());
    if (Selected()) CanntText->SetText(WhyNot(*Selected()));
}

// The day may change while the window is open.
void DayDungeonMainUI::OnFrame() {
    if (Selected() && StartButton->ActiveSelf() != CanStart()) ShowButtons();
}

void DayDungeonMainUI::EnterTheDungeon() {
    if (!Selected()) return;
    if (isExpired(*Selected())) return OrvaneUIManager::YesPopup(NotTodayText);
    const int difficulty = Selected()->day_dungeon_diff;
    if (!Own().CheckPoint(difficulty, true)) return;
    OwnLocalGames->day.lastEnterDiff = difficulty;
    Enter(eLocalGameType::DAY_DUNGEON);
}

void DayDungeonMainUI::onResetChallengeButton() {
    LocalGameCommands::RequestLocalGame_Info(eLocalGameType::DAY_DUNGEON, Bound(this, [] {
        const auto passes = OwnData().CharItemInfo.GetUserItemListByType(ItemType::RESET_DAY_DUNGEON_ITEM);
        if (passes.empty()) OrvaneUIManager::YesPopup(NoPassText);
        else DungeonResetItemConsumer::Offer(passes.front());
    }));
}
