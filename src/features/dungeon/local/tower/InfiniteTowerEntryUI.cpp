/*
 * Drives the tower window with a small state machine: a request sets Waiting, and its reply leads
 * to seasonOn() or seasonOff(). During a season, the floor list reports the selected floor to
 * SelectFloor(), which updates the stage details and buttons, while OnFrame() counts down to the
 * next entry. Between seasons, OnFrame() counts down to the next start and then sends the request
 * again. Starting a floor goes through checks of entries, potions and stats before the window
 * closes.
 */
#include "features/dungeon/local/tower/InfiniteTowerEntryUI.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "features/dungeon/local/LocalGameCommands.h"
#include "features/dungeon/local/tower/InfiniteTowerFloors.h"
#include "features/dungeon/local/tower/InfiniteTowerRanking.h"
#include "features/dungeon/local/tower/InfiniteTowerStageInfo.h"
#include "game/Window.h"
#include "game/character/player/PlayerHPPotion.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"

COMPONENT(InfiniteTowerEntryUI);

static constexpr int FewPotionsText = 264274, TooWeakText = 264275, DaysText = 264299, TimeText = 264300;

static PlayerLocalGameData_InfiniteTower& Tower() { return OwnLocalGames->tower; }
// Tower().floor and currentFocus are both indexes into this list. Once the last floor is cleared,
// Tower().floor is no longer below the list's size.
static const auto& Stages() { return InfiniteTowerDataManager::Instance()->GetMonsterTowerList(); }

void InfiniteTowerEntryUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("Floors", floors);
    f("StageInfoWindow", stageInfo);
    f("Ranking", ranking);
    f("SeasonOnObject", SeasonOnObject);
    f("SeasonOffObject", SeasonOffObject);
    f("SeasonOffAlarm", SeasonOffAlarm);
    f("RewardButton", RewardButton);
    f("EnterButtonObject", EnterButtonObject);
    f("WaitingButtonObject", WaitingButtonObject);
    f("WaitBtnWaitText", WaitBtnWaitText);
    f("WaitBtnRetryText", WaitBtnRetryText);
    f("SeasonTitleText", SeasonTitleText);
    f("SeasonRemainTime", SeasonRemainTime);
    f("WaitBtnCountText", WaitBtnCountText);
    f("WaitBtnTimeText", WaitBtnTimeText);
    f("WaitButton", WaitButton);
    f.Action("Start", &InfiniteTowerEntryUI::onClickStartButtn);
    f.Action("ShowRewards", &InfiniteTowerEntryUI::onClickRewardButton);
    f.Action("Leave", &InfiniteTowerEntryUI::OnClickCloseBtn);
}

void InfiniteTowerEntryUI::OnWake() {
    // Must be connected before floors->Show() runs, because that call already selects a floor and
    // raises OnSelect.
    floors->OnSelect.Add(this, &InfiniteTowerEntryUI::SelectFloor);
    PlayerHPPotion::ResetPotion();
    CommonUtil::CloseUIByType(UIControlType::GAME_POPUP_SETTING);
}

void InfiniteTowerEntryUI::SetScreen(const OpenRequest& data) {
    // A window opened without request data doesn't start a floor by itself.
    startNextStage = data && RequestAs<Window_InfiniteTower>(data).startNextStage;
    requestSeasonInfo();
}

void InfiniteTowerEntryUI::requestSeasonInfo() {
    // Stops the countdown in OnFrame() until the reply. Otherwise a season start that has been
    // reached would send a new request in each frame.
    state = Waiting;
    LocalGameCommands::RequestLocalGame_Info(
        eLocalGameType::INFINITE_TOWER, Bound(this, [this] { Tower().InSeason ? seasonOn() : seasonOff(); }), true);
}

// Season.

void InfiniteTowerEntryUI::seasonOn() {
    const RecordReader info("the tower", *Tower().gsObj);
    const RecordReader season("the tower's season", *info.Get<Record>("1"));
    SeasonOffObject->SetActive(false);
    SeasonOnObject->SetActive(true);
    SeasonTitleText->SetText(cText::GetText(season.Get<int>("i")));
    RewardButton->SetActive(season.Get<int>("6") >= 1);
    ranking->Show(info);
    state = InSeason;
    // Selects the next floor through OnSelect, which sets currentFocus. This has to come before
    // the automatic start below, as EnterTheDungeon() passes currentFocus to CheckPoint().
    floors->Show(Stages(), Tower().floor);
    ShowTickets();
    // The exchange uses the flag up, so a later season reply in the same window doesn't start a
    // floor again. With 50 floors, a value of 49 enters the last one and 50 enters none.
    if (std::exchange(startNextStage, false) && Tower().floor < std::ssize(Stages()))
        EnterTheDungeon(*Stages()[Tower().floor]);
}

void InfiniteTowerEntryUI::seasonOff() {
    // A default DateTime stands for no planned season. The alarm then replaces the countdown, and
    // DaysOff keeps OnFrame() from counting.
    const bool isPlanned = Tower().nextSeasonDate != DateTime();
    // Stays at -1, since showing an empty floor list below raises no OnSelect.
    currentFocus = -1;
    SeasonOnObject->SetActive(false);
    SeasonOffObject->SetActive(true);
    SeasonOffAlarm->SetActive(!isPlanned);
    SeasonRemainTime->Object().SetActive(isPlanned);
    ranking->Clear();
    floors->Show({}, 0);
    // Both countdowns share this field, so the reset makes sure that the first value of this one
    // is written, even if the entry countdown stopped at the same number.
    shownSeconds = -1;
    state = isPlanned ? OffSeason : DaysOff;
}

void InfiniteTowerEntryUI::CountToNextSeason() {
    const TimeSpan left = Tower().nextSeasonDate - ServerTime();
    const auto write = [this](int text, const char* key, const std::string& value) {
        SeasonRemainTime->SetText(FilledText(text, {{key, value}}));
    };
    if (left <= TimeSpan()) return requestSeasonInfo();
    // With 2 days and 5 hours left, the text shows 2 days. Below one day the clock format is
    // enough, as the hours can't exceed 23.
    if (left.Days() >= 1) {
        state = DaysOff; // not updated while the window is open
        return write(DaysText, ReplacingValueType::DAY, std::to_string(left.Days()));
    }
    // The exchange stores the new second and returns the old one, so the text is written once per
    // second and not in each frame.
    if (std::exchange(shownSeconds, ToInt(left.TotalSeconds())) == ToInt(left.TotalSeconds()))
        return;
    write(TimeText, ReplacingValueType::TIME, left.ToString("hh:mm:ss"));
}

// Entries.

void InfiniteTowerEntryUI::OnFrame() {
    if (state == OffSeason) return CountToNextSeason();
    if (state != InSeason) return;
    if (Tower().IsDoingReloadTicket() && Tower().GetTicketIfReloaded()) ShowTickets();
    const TimeSpan left = Tower().nextTicketGettableTime - ServerTime();
    // The reload is checked again because GetTicketIfReloaded() above may have changed it. The
    // lower bound of 0 covers a moment when the time has passed but the entry hasn't arrived.
    const int seconds = Tower().IsDoingReloadTicket() ? std::max(ToInt(left.TotalSeconds()), 0) : 0;
    if (std::exchange(shownSeconds, seconds) != seconds)
        WaitBtnTimeText->SetText(Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
}

// The buttons are updated with the count, because ActiveBtn() depends on curPoint as well.
void InfiniteTowerEntryUI::ShowTickets() {
    WaitBtnCountText->SetText(Format("{0}/{1}", Tower().curPoint, Tower().maxPoint));
    ActiveBtn();
}

void InfiniteTowerEntryUI::SelectFloor(int index) {
    currentFocus = index;
    stageInfo->Show(*Stages()[index]);
    ActiveBtn();
}

void InfiniteTowerEntryUI::ActiveBtn() {
    const bool hasTicket = Tower().curPoint > 0;
    // If Tower().floor is 4, index 4 shows the enter button, index 2 shows the waiting button for
    // a repeat, and index 6 shows neither.
    EnterButtonObject->SetActive(currentFocus == Tower().floor);
    WaitingButtonObject->SetActive(currentFocus < Tower().floor);
    WaitBtnWaitText->SetActive(!hasTicket);
    WaitBtnRetryText->SetActive(hasTicket);
    WaitButton->SetBlockDisplay(!hasTicket);
}

// Entering.

void InfiniteTowerEntryUI::onClickStartButtn() {
    if (state != InSeason || currentFocus < 0 || currentFocus >= std::ssize(Stages())) return;
    // The season can end while the window is open, so it is checked again at the moment of the
    // tap.
    if (Tower().CheckSeasonTime()) EnterTheDungeon(*Stages()[currentFocus]);
    else requestSeasonInfo(); // the season is over; ask the server for the next one
}

void InfiniteTowerEntryUI::EnterTheDungeon(const InfiniteTowerData& stage) {
    if (!Tower().CheckPoint(currentFocus, true)) return;
    const bool hasPotions = OwnData().hp_potion >= stage.limit_potion; // the floor's limit on potions
    if (hasPotions && enoughStat(stage)) return StartTheDungeon(stage);
    // If both potions and stats fall short, the question mentions the potions alone. The popup's
    // handler keeps a reference to the stage, so the stage must outlive the popup; callers pass
    // entries of the manager's list.
    OrvaneUIManager::YesNoPopup(cText::GetText(hasPotions ? TooWeakText : FewPotionsText),
                                Bound(this, [this, &stage] { StartTheDungeon(stage); }), {}, {}, {},
                                UIPriorType::system);
}

bool InfiniteTowerEntryUI::enoughStat(const InfiniteTowerData& stage) {
    // Reaching a recommended value exactly is enough, but one stat below its value makes the whole
    // check fail.
    const CharacterStats& own = OwnStats();
    return own.hp >= stage.recomm_hp && own.attack >= stage.recomm_atk && own.accuracy >= stage.recomm_acc &&
           own.physicalDefense >= stage.recomm_def && own.magicalDefense >= stage.recomm_skill_def;
}

// Reached directly when the checks pass, or from the popup when the player accepts the risk.
void InfiniteTowerEntryUI::StartTheDungeon(const InfiniteTowerData& stage) {
    Close();
    LocalGameCommands::StartLocalGame(stage, eLocalGameType::INFINITE_TOWER);
}

void InfiniteTowerEntryUI::onClickRewardButton() {
    OrvaneUIManager::OpenUIControl(std::make_shared<CreateData>(UIControlType::INFINITE_TOWER_REWARD_POPUP));
}

void InfiniteTowerEntryUI::OnClickCloseBtn() {
    LocalGameCommands::LeaveIfInside();
    Close();
}

// Does the same as the Leave action, so going back doesn't skip LeaveIfInside().
bool InfiniteTowerEntryUI::OnClickBackBtn() {
    OnClickCloseBtn();
    return false;
}
