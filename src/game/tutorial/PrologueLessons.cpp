// The prologue from beginning to end. Each lesson shows its screen and waits until the player has done one thing.
#include "engine/Format.h"
#include "engine/Rects.h"
#include "engine/Template.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/director/BattleDisplay.h"
#include "game/effects/EffectManager.h"
#include "game/gauges/FieldPlayerUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/body/MonsterMovement.h"
#include "game/npc/talk/ITalkUI.h"
#include "game/npc/talk/steps/TalkSteps.h"
#include "game/tutorial/GameScene_Tutorial.h"
#include "game/tutorial/LessonScreens.h"
#include "game/tutorial/PrologTalks.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialSetting.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/Unasked.h"
#include "user/character/OwnData.h"
#include "user/services/InAppTracker.h"

using Display = BattleDisplay;
using Event = BattleTutorialEvenType;

static constexpr int ToTheMonsterText = 166049, FightOnText = 166005, WalkToPortalText = 166004;

static LessonScreens& Screens() { return *Overlay()->lessons; }
static Vector3 InWorld(TutorialPosition place) { return cMap::MapToWorldCoord(place.GetVec2(), -3); }
static Yield Pause(float seconds) { return {Yield::Until::Seconds, seconds}; }
static void LetSteer(bool on) { UIInputManager::Instance()->input.SetActive(on); }
static void ShakeFor(float seconds) {
    Display::Instance()->bd_Shake.Play(Display::eShakeType::NONE, Display::AnimCurveType::EXPONENTIAL, {1, 1}, {}, 1,
                                       seconds);
}

namespace {

/// A callback that a routine can wait for.
class Called {
public:
    operator std::function<void()>() const {
        return [done = done] { *done = true; };
    }
    Yield Wait() const {
        return {Yield::Until::Done, 0, [done = done] { return *done; }};
    }

private:
    std::shared_ptr<bool> done = std::make_shared<bool>(false);
};

} // namespace

Routine GameScene_Tutorial::Lessons() {
    // wait until the loading screen has gone
    while (GameSettingsManager::Instance()->IsDuringMapProcess()) co_yield nullptr;
    co_yield ShowTalk(PrologStep::StartScreen);
    InAppTracker::BattleTutorial(Event::Talk1);
    const Called bright;
    Overlay()->FadeOutBlackMask(bright, 2);
    UIInputManager::Instance()->SwapSkillRoot();
    isSwapped = true;
    GlobalDispatchTimer::Instance()->PushTimerJob(
        [this] {
            if (!isOver) OfferToWakeUp();
        },
        2.2f, this);
    if (const auto plate = OwnCharacter()->charUIManager->playerFieldUI) plate->SetTutoUI();
    co_yield bright.Wait();

    co_yield Move();
    co_yield Jump();
    co_yield GoToTheMonster();
    co_yield Attack();
    if (!isMonsterDead) co_yield Break();
    if (!isMonsterDead) co_yield Skill();
    co_yield Success();
    co_yield Portal();
    ShutdownTutorial();
}

// Used by several lessons.

void GameScene_Tutorial::OfferToWakeUp() {
    Screens().ShowBattleTutorialSkipButton(Bound(this, [this] { AlertSkipTutorial(); }));
}

Routine GameScene_Tutorial::ShowTalk(PrologStep step) {
    const int id = prologTalkID[static_cast<size_t>(step)];
    const bool japan = Project::currentType() == ProjectType::Halden_Japan;
    const auto original = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(
        AssetBundleGroupName::PublicUI, japan ? "JapanLandscapeTalkUI" : "LandscapeTalkUI");
    talkView = Instantiate(original, OrvaneUIManager::Instance()->uiRoot);
    if (!talkView) co_return;
    talkView->SetLocalPosition({0, 0, -610});
    Unasked::Cover(*talkView); // the player may still be tapping the attack button
    const bool couldWakeUp = Screens().OffersSkip();
    Screens().HideBattleTutorialSkipButton(); // the talk has its own skip button
    const auto display = BattleFieldUI::Instance();
    const bool hadDisplay = display->containerInst->ActiveSelf();
    display->HideBattleFieldContainer(); // the edge of a button would be visible below the talk

    UIInputManager::Instance()->vPad.ForceTouchEnd();
    SoundManager::ModifyBGMVolume(true);
    const auto shared = std::make_shared<TalkSteps::Shared>();
    talk = shared;
    shared->TalkingUI = talkView->Get<ITalkUI>();
    shared->TalkingUI->Init();
    const auto lines = TalkSteps::ShowTalk(*shared, id, true);
    pe.AddProcess(lines);
    pe.StartProcess(true);
    if (lines->IsFinished()) Debugs::LogError(Format("the prologue's talk {0} is broken", id));
    while (!lines->IsFinished()) co_yield nullptr;
    SoundManager::ModifyBGMVolume(false);
    shared->TalkingUI->Close();
    Destroy(std::exchange(talkView, nullptr));
    if (hadDisplay) display->ShowBattleFieldContainer();
    if (couldWakeUp) OfferToWakeUp();
}

/// Waits until the hero has gone far enough to the right; the height doesn't matter.
Routine GameScene_Tutorial::Arrival(TutorialPosition place) {
    const float x = InWorld(place).x - 1;
    while (!OwnCharacter() || OwnCharacter()->playerMovement->PlayerPosition().x <= x) co_yield nullptr;
}

Routine GameScene_Tutorial::WalkTo(TutorialPosition place) {
    const auto guidance = FieldGuidance::Instance();
    for (int tries = 0; tries < 5; tries++) {
        const Called arrived;
        guidance->MoveToAreaByAuto(place, arrived);
        co_yield arrived.Wait();
        const PlayerBaseMovement& legs = *OwnCharacter()->playerMovement;
        if (std::abs(legs.CurrentX() - guidance->DestPostionX) <= 1 &&
            std::abs(legs.CurrentY() - guidance->DestPostionY) < 2)
            co_return;
        co_yield nullptr;
    }
    // the hero can't get there on foot: move them directly
    OwnCharacter()->playerMovement->SetToPosition(InWorld(place).x, InWorld(place).y);
}

Routine GameScene_Tutorial::Success() {
    const Called seen;
    Overlay()->ActivateInfoSuccess(seen);
    co_yield seen.Wait();
}

// The lessons.

Routine GameScene_Tutorial::Move() {
    Screens().target = InWorld(moveDestination);
    Screens().ShowMoveUI();
    Screens().InitMoveTutorial();
    BattleFieldUI::Instance()->ShowBattleFieldContainer();
    co_yield Arrival(moveDestination);
    InAppTracker::BattleTutorial(Event::MoveExp);
    Display::Instance()->bd_highlight3D.Reset();
    Screens().HideMoveUI();
    Screens().ShutdownMoveTutorial();
    co_yield Success();
}

Routine GameScene_Tutorial::Jump() {
    Screens().target = InWorld(jumpDestination);
    Screens().InitMovingJumpUI();
    Screens().ShowMovingJumpUI();
    co_yield Arrival(jumpDestination);
    InAppTracker::BattleTutorial(Event::JumpExp);
    Screens().HideMovingJumpUI();
    co_yield Success();
}

Routine GameScene_Tutorial::GoToTheMonster() {
    TutorialGameWorldUI& overlay = *Overlay();
    overlay.ActivateBattleFieldBlackScr(false);
    overlay.ActivateInfoMsg(true, cText::GetText(ToTheMonsterText));
    overlay.ShowBlinkArrow(true);
    overlay.ActivateGameUIBlackScr(false);
    overlay.ActivateMask(false);
    co_yield Arrival(combatDestination);
    InAppTracker::BattleTutorial(Event::MoveToDarkLoad);
    Overlay()->ActivateInfoMsg(false);
    Overlay()->ShowBlinkArrow(false);
    LetSteer(false);
    ShakeFor(5); // the hero mentions it in this dialog
    co_yield ShowTalk(PrologStep::FindingBoss);
    InAppTracker::BattleTutorial(Event::Talk2);
    Overlay()->ActivateScreen(true);
    co_yield WalkTo(infrontOfMonster);
}

void GameScene_Tutorial::FaceMonster() const {
    OwnCharacter()->playerMovement->SetCurrentFacingDirection(1);
    OwnCharacter()->playerMovement->SetRotation(1, 0, -1, false);
}

Routine GameScene_Tutorial::Attack() {
    FaceMonster();
    MonsterSpawn();
    co_yield Pause(3);
    co_yield ShowTalk(PrologStep::BossConfront);
    LetSteer(true);
    co_yield WalkTo(infrontOfMonster);
    FaceMonster();
    if (!monAI) isMonsterDead = true; // there is no monster to fight
    if (isMonsterDead) co_return Overlay()->ActivateScreen(false);

    Screens().ShowNormalAttackUI();
    const auto health = monAI->monsterHealth;
    while (!isMonsterDead && health->HP() == health->MaxHP()) co_yield nullptr;
    Screens().HideNormalAttackUI();
    FieldGuidance::Instance()->RemoveAllFieldHighlightByRenderQueue();
    Overlay()->ActivateScreen(false);
    const auto setting = CustomConfig::TutorialSetting();
    const float limit = setting ? setting->HPPercentForSkillDirecting() : 0.5f;
    while (!isMonsterDead && health->HpPercent() > limit) co_yield nullptr;
    InAppTracker::BattleTutorial(Event::AttackExp);
}

/// A break in the fight: the monster becomes angry, and both return to their places. Only an attack that has already
/// started can still kill the monster.
Routine GameScene_Tutorial::Break() {
    monAI->StopUpdate = true;
    LetSteer(false);
    co_yield Pause(0.1f);
    ShakeFor(4);
    if (monAI) {
        const MonsterHealth& body = *monAI->monsterHealth;
        EffectManager::Instance()->PopEffectPool(EffectManager::eEffectPoolType::BOSS_START,
                                                 {0, CenterOf(body.HitArea()).y, -4}, {}, body.actualWidth / 2,
                                                 &monAI->Object());
    }
    co_yield Pause(1.5f);
    Display::Instance()->bd_FlashEffect.Play(Display::eOrvaneCameraType::UI, Display::AnimCurveType::TRIANGULAR, 1);
    const Called faded;
    Overlay()->FadeInOutBlackMask(faded, 4);
    co_yield Pause(2);
    OwnCharacter()->playerMovement->SetToPosition(InWorld(skillDestination).x, InWorld(skillDestination).y);
    FaceMonster();
    if (monAI && !isMonsterDead) {
        monAI->monsterMovement->SetToPosition(InWorld(monsterSpawnPosition).x, InWorld(monsterSpawnPosition).y);
        monAI->SetInput(HORIZONTALINPUT::LEFT, VERTICALINPUT::DOWN, 0, 1);
    }
    co_yield faded.Wait();
    LetSteer(true);
    if (isMonsterDead) co_return;
    co_yield ShowTalk(PrologStep::AfterAttack);
    InAppTracker::BattleTutorial(Event::Talk3);
}

Routine GameScene_Tutorial::Skill() {
    InAppTracker::BattleTutorial(Event::SkillExp);
    OwnCharacter()->playerHealth->SetMP(OwnCharacter()->playerHealth->MaxMP());
    OwnCharacter()->playerHealth->SetFP(OwnCharacter()->playerHealth->MaxFP());
    const Called attacked, shown;
    const auto lend = [this](uint8_t slot) {
        return Bound(this, [this, slot] { AddSkill(slot, GetPlayerPet(slot)); });
    };
    Screens().ShowSkillUI(lend(1), lend(2), lend(3), shown);
    co_yield shown.Wait();
    ResetTutoSkillBuffSet();
    const int heard = OwnCharacter()->playerAttack->OnPlayerAttackStart.Add(
        this, [this, begin = std::function<void()>(attacked)](const auto&) {
            if (monAI) monAI->StopUpdate = false; // otherwise this attack couldn't hurt the monster
            begin();
        });
    co_yield attacked.Wait();
    OwnCharacter()->playerAttack->OnPlayerAttackStart.Remove(heard);
    Screens().HideSkillUI();
    Overlay()->ActivateInfoMsg(true, cText::GetText(FightOnText));
    Overlay()->ActivateGameUIBlackScr(false);
    while (!isMonsterDead) co_yield nullptr;
}

Routine GameScene_Tutorial::Portal() {
    FieldGuidance::Instance()->ClearMonsterPosDic();
    ShakeFor(1000); // the dream is collapsing
    co_yield Pause(1);
    LetSteer(false);
    co_yield ShowTalk(PrologStep::KillMonster);
    InAppTracker::BattleTutorial(Event::Talk4);

    const Vector3 target = Screens().target = InWorld(portalPosition);
    const auto portal = Screens().InitPortalUI();
    FieldGuidance::Instance()->MoveToAreaByAuto(portalPosition, {});
    Overlay()->ActivateInfoMsg(true, cText::GetText(WalkToPortalText));
    Screens().HideBattleTutorialSkipButton();
    FieldGuidance::Instance()->HighlightObjByRenderQueue(true, portal);
    Overlay()->ActivateScreen(false);
    Overlay()->ActivateScreen(-1, 0, 0);

    const auto controls = UIInputManager::Instance();
    const PlayerBaseMovement& legs = *OwnCharacter()->playerMovement;
    for (bool isHinting = false;; co_yield nullptr) {
        constexpr float reach = 0.8f;
        const Vector2 place = legs.PlayerPosition();
        const bool isThere = std::abs(place.x - target.x) < reach && std::abs(place.y + target.y) < reach;
        if (isThere) InAppTracker::BattleTutorial(Event::MoveToPotal);
        if (const bool hints = isThere && !controls->vPad.isFloating(); hints != isHinting) {
            isHinting = hints;
            if (hints) LetSteer(true);
            hints ? Screens().ShowHowToUsePortal() : Screens().HideHowToUsePortal();
        }
        if (isThere && legs.VerticalInput() == VERTICALINPUT::UP) break;
    }
    Overlay()->ActivateInfoMsg(false);
    Screens().HideHowToUsePortal();
    LetSteer(false);
    controls->vPad.ForceTouchEnd();
    const Called dark;
    Overlay()->FadeInBlackMask(dark, 2);
    co_yield dark.Wait();
    LetSteer(true);
    Screens().UnsetTargetObect();
    FieldGuidance::Instance()->RemoveAllFieldHighlightByRenderQueue();
    co_yield ShowTalk(PrologStep::AfterUsingPortal);
    InAppTracker::BattleTutorial(Event::Talk5);
    co_yield Pause(0.5f);
}
