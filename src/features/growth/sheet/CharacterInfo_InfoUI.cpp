/*
 * Keeps the hero's own information page in step with the game. Init takes the hero's data, fills
 * every part once and then lets Follow subscribe to the signals that call the same fill methods
 * again. Health, energy and battle power refresh only the stats and name, while gained experience
 * and levels go through StatsUpdate, which also redraws both progress bars and the enhance panel.
 * The name button depends on server time as well, so a timer refreshes it when the waiting period
 * ends.
 */
#include "features/growth/sheet/CharacterInfo_InfoUI.h"

#include "features/growth/identity/NameChangePopup.h"
#include "features/growth/job/CharacterInfo_AttackEnhance.h"
#include "features/growth/sheet/StatDescPopup.h"
#include "features/growth/sheet/WornItems.h"
#include "game/Window.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/PerHero.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/badges/Notices.h"
#include "user/character/JobProgress.h"
#include "user/character/OwnData.h"
#include "user/character/PlayerNames.h"

COMPONENT(CharacterInfo_InfoUI);

static constexpr int OpenPanelText = 260934;
static constexpr float SlotWidth = 52, WornTooltipDepth = -10;

void CharacterInfo_InfoUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("slotHolders", slotHolders);
    f("itemSetMarkArr", itemSetMarkArr);
    f("stats", stats);
    f("nameText", nameText);
    f("expProgress", expProgress);
    f("expValue", expValue);
    f("jobExpProgress", jobExpProgress);
    f("jobExpValue", jobExpValue);
    f("jobIcon", jobIcon);
    f("nameChangeBtn", nameChangeBtn);
    f("nameChangeAlert", nameChangeAlert);
    f("guideBtn", guideBtn);
    f("enhanceUIToggleButton", enhanceUIToggleButton);
    f("enhanceUI", enhanceUI);
    f("newIcon", newIcon);
    f("statusPanel", statusPanel);
    f("healthPanel", healthPanel);
    f("weddingPanel", weddingPanel);
}

void CharacterInfo_InfoUI::Init(const OpenRequest& createData, bool bInitLocalPos) {
    OrvaneUIBase::Init(createData, bInitLocalPos);
    // This must come before the calls below, nearly all of which read charData. It is not checked
    // for null, so the page may only be opened once the hero's data exists.
    charData = FindOwnData();
    SetState(State::Status);
    enhanceUIToggleButton->Init(this, &CharacterInfo_InfoUI::ToggleEnhanceUI);
    enhanceUIToggleButton->SetText(OpenPanelText);
    enhanceUI->Hide();
    nameChangeBtn->OnClick.Add(this, &CharacterInfo_InfoUI::OnClickNameChangeBtn);
    guideBtn->OnClick.Add(this, &CharacterInfo_InfoUI::OnClickGuideBtn);
    CommonUtil::SetJobIcon(*jobIcon, charData->Job());
    InitInventory();
    StatsUpdate();
    SetNameChangeBtn();
    SetNameChangeAlert();
    SetCanNameChangeTimer();
    // JobProgress::hasRisen lives outside this page, so the mark survives until the enhance panel
    // is opened.
    newIcon->SetActive(JobProgress::hasRisen);
    Follow(*OwnCharacter()->playerHealth);
}

void CharacterInfo_InfoUI::Follow(PlayerHealth& health) {
    const auto characters = CharacterManager::Instance();
    health.OnHPChange.Add(this, [this] { SetStats(); });
    // A hero has one kind of energy, fury or mana, so only the matching signal is followed.
    health.energyType == EnergyPoolType::Fury ? health.OnFPChange.Add(this, [this] { SetStats(); })
                                              : health.OnMPChange.Add(this, [this] { SetStats(); });
    // All three can change the level, the progress bars or the enhance panel, so they need the
    // full update and not just SetStats.
    for (Signal<>* growth : {&charData->OnGainEXP, &characters->OnLevelUp, &characters->OnJobLevelUp})
        growth->Add(this, &CharacterInfo_InfoUI::StatsUpdate);
    OwnStats().m_BattlePower.OnChangeBattlePower.Add(this, [this](const CharacterBattlePower&, bool bShow) {
        // The signal is also raised with bShow false, and then the rows are left alone.
        if (bShow) SetStats();
    });
    GameSettingsManager::Instance()->OnCompletedMapChange.Add(this, [this] { SetStats(); });
    charData->OnChangeName.Add(this, [this](int targetCid, const std::string&) {
        // The signal carries a CID because it can concern another character.
        if (targetCid != charData->CID) return;
        SetName();
        SetNameChangeAlert();
        SetNameChangeBtn();
        // The date of the next change may have moved with the new name, so the timer is set again.
        SetCanNameChangeTimer();
    });
}

void CharacterInfo_InfoUI::OnDestroy() {
    // The slots belong to the pool and go back to it, unless the pool is already gone.
    if (const auto pool = SlotPoolManager::Instance()) pool->RemoveInstanceList(equipSlotList);
    OrvaneUIBase::OnDestroy();
}

void CharacterInfo_InfoUI::SetState(State state) {
    // Exactly one of the three panels is active after this.
    statusPanel->SetActive(state == State::Status);
    healthPanel->SetActive(state == State::Health);
    weddingPanel->SetActive(state == State::Wedding);
    if (state == State::Wedding) RefreshWeddingBoard();
}

void CharacterInfo_InfoUI::RefreshWeddingBoard() { weddingPanel->Get<CharacterInfoBoard>()->InitBoard(); }

void CharacterInfo_InfoUI::InitInventory() {
    const WornItems items(charData->CharItemInfo);
    const auto marks = items.SetMarks();
    const auto pool = SlotPoolManager::Instance();
    // Returning the old slots first keeps a repeated call from stacking new ones on top of them.
    pool->RemoveInstanceList(equipSlotList);
    for (size_t i = 0; i < WornItems::Slots; i++) {
        // The mark is set even for an empty slot, so an old mark can't remain. The marks and
        // holders must cover all WornItems::Slots, since at() throws on a missing entry.
        itemSetMarkArr.at(i)->SetActive(marks[i]);
        if (!items.shown[i]) continue;
        const auto slot = pool->GetInstance(CommonSlotTemplate());
        slot->SetParent(slotHolders.at(i));
        slot->Object().SetLocalPosition({});
        slot->Init(items.shown[i], [](Ref<CommonSlot> touched) { touched->ShowToolTip(WornTooltipDepth); });
        slot->FitTo(SlotWidth);
        slot->m_UIView->m_equip->Object().SetActive(false);
        equipSlotList.push_back(slot);
    }
}

// Stats.

void CharacterInfo_InfoUI::StatsUpdate() {
    SetStats();
    SetExp();
    SetJobInf();
    enhanceUI->Init();
}

void CharacterInfo_InfoUI::SetStats() {
    // The name line contains the level and job level, so it is rewritten together with the stats.
    SetName();
    ShowStats(stats, OwnStats(), JobType::GetJobType(charData->Job())->energyType);
}

void CharacterInfo_InfoUI::SetName() {
    const bool showsCode = Project::currentType() == ProjectType::Halden_Japan;
    // In the Japanese edition a second line shows the user code.
    nameText->SetText(Format("[FD0FFD0F]LV.{0}[/c] / [2FBF2FBF]JOB LV.{1}[/c]  {2}", charData->Level(),
                             JobProgress::LevelOf(*charData), CustomTextMesh::StripSymbols(charData->Name())) +
                      (showsCode ? Format("\nCID : ({0})", charData->UserCode()) : ""));
}

void CharacterInfo_InfoUI::SetExp() {
    const auto& own = *CharacterManager::Instance()->MyStats();
    // Equal bounds mean there is no further level: the bar is full, and the division by zero is
    // avoided. Otherwise the share is counted from the start of the level: with bounds 1000 and
    // 3000, 1500 experience gives 0.25 and "25.00%".
    const int begin = own.GetCurrentLevelUpEXP(), end = own.GetNextLevelUpEXP();
    const float share =
        begin == end ? 1 : static_cast<float>(charData->EXP() - begin) / static_cast<float>(end - begin);
    expProgress->SetValue(std::clamp(share, 0.f, 1.f));
    // Rounding down keeps an unfinished level from looking complete: 99.999 would otherwise be
    // printed as 100.00. The clamp covers experience outside the bounds, for example while a
    // level-up is still being processed.
    expValue->SetText(begin == end ? "100%"
                                   : Format("{0:F2}%", CommonUtil::Floor(std::clamp(share * 100, 0.f, 100.f), 2)));
}

void CharacterInfo_InfoUI::SetJobInf() {
    const float share = JobProgress::ShareOfLevel(*charData);
    jobExpProgress->SetValue(share);
    // Here a share of exactly 1 stands for a full bar. Anything less is rounded down as in SetExp.
    jobExpValue->SetText(share == 1 ? "100%" : Format("{0:F2}%", CommonUtil::Floor(share * 100, 2)));
}

// Changing the name.

void CharacterInfo_InfoUI::SetNameChangeBtn() {
    nameChangeBtn->Object().Get<Kit2dSprite>()->SetSprite(charData->CanNameChange() ? "c_icon_120"
                                                                                    : "change_name_disable");
}

void CharacterInfo_InfoUI::SetNameChangeAlert() {
    // In the Japanese edition any hero with a free change left gets the alert. Elsewhere the hero
    // must also still be named by its user code.
    const bool isForAll = Project::currentType() == ProjectType::Halden_Japan;
    nameChangeAlert->SetActive(charData->LeftFreeNameChangeCnt() > 0 &&
                               (isForAll || PlayerNames::IsNamedByUserCode(*charData)));
}

// Measured against the server's clock, so the device's own time has no influence.
static TimeSpan WaitForName(const UserCharacterData& character) { return character.CanNameChangeTime - ServerTime(); }

void CharacterInfo_InfoUI::SetCanNameChangeTimer() {
    // If the name can be changed already, the button is right and needs no timer. Otherwise one
    // job is queued for the moment the wait ends.
    if (charData->CanNameChange()) return;
    GlobalDispatchTimer::Instance()->PushTimerJob([this] { SetNameChangeBtn(); }, WaitForName(*charData), this);
}

void CharacterInfo_InfoUI::OnClickNameChangeBtn() {
    if (charData->CanNameChange())
        return void(OrvaneUIManager::OpenUIControl(std::make_shared<Popup_Name_Change>(false, nullptr)));
    const TimeSpan left = WaitForName(*charData);
    // From one full hour on, the hours text is used: 90 minutes left gives 1.5 hours and that
    // text, 59 minutes the other.
    WarnInField(TimeWords::Filled(
        left.TotalHours() >= 1 ? RefusalTexts::NextNameInHours : RefusalTexts::NextNameInMinutes, left));
}

// Windows opened by the buttons.

void CharacterInfo_InfoUI::OnClickGuideBtn() {
    OrvaneUIManager::OpenUIControl(std::make_shared<StatDescPopupData>(CharacterInfoStatDesc()));
}

void CharacterInfo_InfoUI::ToggleEnhanceUI() {
    // The second tap of a double tap would otherwise undo what the first has just done.
    if (DoubleTap::IsSecondHalf()) return;
    const bool opens = !enhanceUI->IsShowing();
    enhanceUIToggleButton->SetBlockDisplay(opens);
    enhanceUIToggleButton->SetText(opens ? ButtonTexts::Close : OpenPanelText);
    if (!opens) return enhanceUI->Hide();
    enhanceUI->Show();
    newIcon->SetActive(false);
    // Cleared along with the icon, or Init would show the mark again the next time the page is
    // created.
    JobProgress::hasRisen = false;
}
