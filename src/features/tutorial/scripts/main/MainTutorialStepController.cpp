#include "features/tutorial/scripts/main/MainTutorialStepController.h"

#include "engine/Clock.h"
#include "game/Window.h"
#include "game/character/player/LevelUp.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/gathering/GatheringManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/TutorialButton.h"
#include "game/quest/tracker/BattleFieldQuestTemplate.h"
#include "game/quest/tracker/BattleFieldQuestUI.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreeNode.h"
#include "game/tutorial/FieldGuidance.h"
#include "game/tutorial/PrologTalks.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/quests/QuestData.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/character/OwnData.h"
#include "user/services/TrackedEvents.h"

using Target = TutorialStepController::Target;
using enum eTutorialStep;

static constexpr int ReturnToNpcText = 166017;
static constexpr int LentPoints = 100;
static constexpr float LongestRest = 5; // in seconds

IMPLEMENT_HOOK(MakeMainTutorialScript,
               []() -> std::unique_ptr<MainTutorialScript> { return std::make_unique<MainTutorialStepController>(); });

void MainTutorialStepController::Play(eTutorialStep step) {
    Stop();
    SetTouchEffect(true, false);
    int npcText = 0;
    switch (step) {
    case eTutorialStep::Control: Control(); break;
    case eTutorialStep::NpcAuto: NpcAuto(); break;
    case eTutorialStep::ItemEquip: ItemEquip(); break;
    case eTutorialStep::ItemEnchant: ItemEnchant(); break;
    case eTutorialStep::SkillTree:
        SkillTree();
        npcText = 250081;
        break;
    case eTutorialStep::SkillBatch: SkillBatch(); break;
    case eTutorialStep::PetDraw:
        PetDraw();
        npcText = 166018;
        break;
    case eTutorialStep::PetEquip: PetEquip(); break;
    case eTutorialStep::PetEnchant:
        PetEnchant();
        npcText = 250081;
        break;
    // The player has already done what these steps teach; only their quests must be handed in.
    case AfterItemEnchant: SetQuestFinished(); break;
    case AfterPetDraw:
        SetQuestFinished();
        npcText = 166018;
        break;
    case AfterPetEnchant:
        SetQuestFinished();
        npcText = 250081;
        break;
    case eTutorialStep::AutoHunt: AutoHunt(); break;
    case eTutorialStep::Gathering:
        Gathering();
        npcText = 166008;
        break;
    case eTutorialStep::TutorialFinish: TutorialFinish(); break;
    default: return;
    }
    if (step != eTutorialStep::AutoHunt && step != eTutorialStep::TutorialFinish) AddNPCStep(npcText);
    AddEndStep(step == eTutorialStep::TutorialFinish);
    TutorialStepController::Play();
    if (!IsPlaying()) return;
    watch = WatchAutoPlay();
    CoroutineManager::Instance()->AddCoroutine(Tutorial(), watch);
}

Routine MainTutorialStepController::WatchAutoPlay() {
    const auto isLed = [this] {
        const auto autoPlay = BattleFieldUI::Instance()->autoButtonUI;
        return !canPortalMove || !autoPlay || autoPlay->IsAutoMode() || OrvaneUIManager::Instance()->IsActiveUIItem() ||
               GameSettingsManager::Instance()->IsDuringMapProcess();
    };
    for (float idle = 0; idle < LongestRest; co_yield nullptr) idle = isLed() ? 0 : idle + Clock::DeltaTime();
    Play(Tutorial()->etutorialStep());
}

void MainTutorialStepController::Play(PrologStep step, Action afterTalk) {
    const size_t index = static_cast<size_t>(step) < prologTalkID.size() ? static_cast<size_t>(step) : 0;
    const auto request = std::make_shared<CreateData>(UIControlType::COMMON_TALK_UI2);
    request->Put("START_TALK_ID", prologTalkID[index]);
    const auto talk = OrvaneUIManager::OpenUIControl(request, 0);
    if (!afterTalk) return;
    if (talk && !talk->isDestroyed()) talk->OnClose.Add(nullptr, afterTalk);
    else afterTalk();
}

void MainTutorialStepController::AddEndStep(bool clear) {
    if (!clear) AddDelay([] { return false; }); // waits until the step's quest is handed in
}

std::string MainTutorialStepController::ToString() const {
    return "메인 튜토리얼 " + std::string(EnumName(Tutorial()->etutorialStep())) + " / " + std::to_string(step_number) +
           " 세부 스탭 진행중";
}

void MainTutorialStepController::ResetData() {
    if (watch) CoroutineManager::Instance()->RemoveCoroutine(Tutorial(), std::exchange(watch, nullptr));
    if (const auto own = FindOwnData())
        own->CharQuestInfo.OnChangeCount.Remove(this, &MainTutorialStepController::OnQuestUpdate);
    const auto gathering = GatheringManager::Instance();
    gathering->OnGatheringComplete.Remove(this, &MainTutorialStepController::OnGathered);
    gathering->blockGatheringCancle = gathering->blockGatheringStart = false;
    canPortalMove = false;
    tutoActiveSkill.RollBack();
    if (const auto stats = CharacterManager::Instance()->MyStats()) stats->RealStat().m_BattlePower.UnLock();
    Guidance()->HighlightNPC(false, 0);
    Guidance()->HighlightPlayer(false);
    TutorialStepController::ResetData();
}

void MainTutorialStepController::ResetTutoUI() {
    TutorialStepController::ResetTutoUI();
    Guidance()->ClearDelayEvent();
    if (const auto overlay = Tutorial()->OpenTutorialUI()) {
        overlay->ActivateFloatingArrow(false);
        overlay->ClearHighlightUI();
        overlay->ChangeAvtiveMask(); // the end of the prologue may have removed the overlay's mask
    }
}

/// If the tutorial can't continue, counts the step as done.
TutoState MainTutorialStepController::OnNoTarget() {
    const eTutorialStep step = Tutorial()->etutorialStep();
    Stop();
    SetTouchEffect(true, false);
    OrvaneUIManager::Instance()->CloseAllUI();
    SetQuestFinished();
    if (step == eTutorialStep::ItemEnchant || step == eTutorialStep::PetDraw || step == eTutorialStep::PetEnchant)
        TutoNextStep();
    RemoveMsg();
    AddNPCStep(0);
    AddEndStep(false);
    TutorialStepController::Play();
    return TutoState::ReTest; // ends the current row
}

// The skill used in the tutorial.

void MainTutorialStepController::TutorialSkill::Init(std::shared_ptr<SkillTreeNode> lesson) {
    RollBack();
    const auto tree = SkillTreeManager::Instance();
    node = std::move(lesson);
    level = node ? node->m_nLevel() : 0;
    skillPoint = tree->SkillPoint();
    enchantPoint = tree->SkillEnchantPoint();
    if (node) tree->SetSkillEnchantPoint(enchantPoint + LentPoints);
}

void MainTutorialStepController::TutorialSkill::SetTutoLevel(int value) {
    if (!node) return;
    node->ApplyLevel(value);
    Skills().LoadSkillPoint();
}

void MainTutorialStepController::TutorialSkill::RollBack() {
    if (!node) return;
    std::exchange(node, nullptr)->ApplyLevel(level);
    const auto tree = SkillTreeManager::Instance();
    tree->SetSkillEnchantPoint(enchantPoint);
    tree->SetSkillPoint(skillPoint);
}

// Rows.

Target MainTutorialStepController::HudButton(TutorialTag tag) {
    return [tag]() -> Ref<Kit2dUIItem> {
        const auto button = TutorialManager::FindTutorialButton(tag);
        return button ? button->UiItem : nullptr;
    };
}

void MainTutorialStepController::TalkIsOver() {
    AddDelay(UIControlType::COMMON_TALK_UI2, false);
    // Wait until the player has seen the reward for a new level, since the next step would hide it.
    AddDelay([] { return !Tutorial()->isPlayingMainTutorial() || !LevelUp::IsDue(); });
}
void MainTutorialStepController::AddTracking() { AddStep([] { Tutorial()->Tracking(); }); }
void MainTutorialStepController::SetQuestFinished() { AddStep([] { Tutorial()->SetCurrQuestComplete(); }); }

void MainTutorialStepController::AddMsg(int text, float seconds) {
    AddManualEvent([=, this] {
        Overlay()->ActivateInfoMsg(true, cText::GetText(text));
        if (seconds > 0.01f) Guidance()->AddDelayEvent(seconds, ThisStepDone());
        else NextStep();
    });
}

void MainTutorialStepController::RemoveMsg() {
    AddStep([] {
        Overlay()->ActivateInfoMsg(false);
        Overlay()->ActivateScreen(0, 0, 0);
    });
}

void MainTutorialStepController::AddPause(float seconds) {
    AddManualEvent([=, this] {
        Overlay()->ActivateScreen(0, 0, -1);
        Guidance()->AddDelayEvent(seconds, ThisStepDone());
    });
}

void MainTutorialStepController::AddFadeIn(float seconds) {
    AddManualEvent([=, this] {
        Overlay()->ActivateScreen(0, 0, 0);
        Overlay()->FadeOutBlackMask(ThisStepDone(), seconds);
    });
}

void MainTutorialStepController::SetMoveState(bool canMove) { AddStep([=, this] { canPortalMove = canMove; }); }

void MainTutorialStepController::TutoNextStep() {
    AddManualEvent([this] { Tutorial()->RequestTutorialStep(Tutorial()->tutorialStep(), ThisStepDone()); });
}

void MainTutorialStepController::TutoNextStep(OfTopUI<void> afterEvent) {
    AddManualEvent([this, afterEvent] {
        Tutorial()->RequestTutorialStep(Tutorial()->tutorialStep(),
                                        Bound(this, [this, afterEvent] { afterEvent(TopUI()); }));
    });
}

static Ref<BattleFieldQuestTemplate> TrackerSlot() {
    const auto quest = Tutorial()->CurrQuest();
    const auto tracker = BattleFieldUI::Instance()->questUI;
    return quest && tracker ? tracker->GetBattleFieldQuestSlot(quest->Data->quest_id) : nullptr;
}

/// Makes the player tap the quest in the tracker. Auto play continues from there.
void MainTutorialStepController::StartQuestByTracker(int text) {
    const auto slot = TrackerSlot();
    if (!slot) return;
    const auto go = [this, done = ThisStepDone()] {
        Overlay()->ActivateScreen(0, 0, 0);
        canPortalMove = true;
        done();
    };
    if (slot->IsThisAutoPlayingQuest()) return go();
    if (text) Overlay()->ActivateInfoMsg(true, cText::GetText(text));
    Overlay()->InitFakeButton({.button = &slot->m_btnMain->m_btnButton->Object(),
                               .touchEffect = useTouchEffect,
                               .arrowEffect = useArrowEffect},
                              Bound(this, [=] {
                                  Overlay()->ActivateInfoMsg(false);
                                  if (slot) slot->m_btnMain->m_btnButton->SimulateClick();
                                  go();
                              }));
}

void MainTutorialStepController::AddAutoQuest() {
    AddManualEvent([this] { StartQuestByTracker(0); },
                   [] { return TrackerSlot() ? TutoState::Success : TutoState::ReTest; });
}

void MainTutorialStepController::AddDelayQuestFinish() {
    AddManualEvent([this] {
        Resubscribe(OwnData().CharQuestInfo.OnChangeCount, Ref(this), &MainTutorialStepController::OnQuestUpdate);
        Overlay()->ActivateScreen(0, 0, 0);
    });
}

void MainTutorialStepController::OnQuestUpdate(const std::shared_ptr<DCharQuest>& quest, int) {
    if (quest != Tutorial()->CurrQuest() || quest->CurQuestCount_01() < quest->Data->quest_complete_count_01) return;
    OwnData().CharQuestInfo.OnChangeCount.Remove(this, &MainTutorialStepController::OnQuestUpdate);
    Tutorial()->SetCurrQuestComplete();
    NextStep();
}

void MainTutorialStepController::AddDelayGathering() {
    AddManualEvent([this] {
        Resubscribe(GatheringManager::Instance()->OnGatheringComplete, Ref(this),
                    &MainTutorialStepController::OnGathered);
        Overlay()->ActivateScreen(0, 0, 0);
    });
}

void MainTutorialStepController::OnGathered() {
    GatheringManager::Instance()->OnGatheringComplete.Remove(this, &MainTutorialStepController::OnGathered);
    NextStep();
}

/// Leads to the NPC who takes the quest, and starts the dialogue.
void MainTutorialStepController::AddNPCStep(int text) {
    AddManualEvent(
        [this, text] {
            const QuestData& quest = *Tutorial()->CurrQuest()->Data;
            const int npc = quest.request_npc_id;
            if (npc != quest.complete_npc_id || !Guidance()->HighlightNPC(true, npc)) return StartQuestByTracker(text);
            Guidance()->PreventVerticalInputExceptQuestNPC(npc);
            Overlay()->ActivateInfoMsg(true, cText::GetText(text ? text : ReturnToNpcText));
            Overlay()->ActivateScreen(-1, 0, 0);
            Overlay()->ActivateBattleFieldBlackScr(true);
            NextStep();
        },
        [] { return TrackerSlot() ? TutoState::Success : TutoState::ReTest; });
    AddDelay(UIControlType::COMMON_TALK_UI2, true);
    RemoveUI();
    RemoveMsg();
    SetMoveState(false);
    AddStep([] {
        Guidance()->HighlightNPC(false, 0);
        Guidance()->PreventVerticalInputExceptQuestNPC(-1);
        Overlay()->ActivateScreen(0, 0, 0);
    });
}
