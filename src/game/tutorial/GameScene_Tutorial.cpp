#include "game/tutorial/GameScene_Tutorial.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/device/Preferences.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/director/BattleDisplay.h"
#include "game/gauges/BFEXPBarUI.h"
#include "game/gauges/BFFeverUI.h"
#include "game/gauges/FieldPlayerStatusUI.h"
#include "game/hub/DamageProcessor.h"
#include "game/hub/MultiGameManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/npc/NPCManager.h"
#include "game/skills/SkillTreeManager.h"
#include "game/travel/PortalManager.h"
#include "game/tutorial/LessonScreens.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/OwnData.h"
#include "user/items/UserItemData.h"
#include "user/records/AccountState.h"
#include "user/records/DCharInfo.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/services/AppsFlyerPlugin.h"
#include "user/services/InAppTracker.h"

COMPONENT(GameScene_Tutorial);

static constexpr int SkipQuestion = 269791;

void TutorialPosition::NameFields(Fields& f) {
    f("x", x);
    f("y", y);
}

void GameScene_Tutorial::playerPet::NameFields(Fields& f) {
    f("PlayerJob", PlayerJob);
    f("PetID1", PetID1);
    f("PetID2", PetID2);
    f("PetID3", PetID3);
}

void GameScene_Tutorial::Gear::NameFields(Fields& f) {
    f("Armor", Armor);
    f("Pants", Pants);
    f("Helmat", Helmat);
    f("WarriorWeapon", WarriorWeapon);
    f("KnightWeapon", KnightWeapon);
    f("WizardWeapon", WizardWeapon);
    f("ExplorerWeapon", ExplorerWeapon);
    f("KnightShield", KnightShield);
}

void GameScene_Tutorial::NameFields(Fields& f) {
    f("playerPosition", playerPosition);
    f("moveDestination", moveDestination);
    f("jumpDestination", jumpDestination);
    f("combatDestination", combatDestination);
    f("infrontOfMonster", infrontOfMonster);
    f("monsterSpawnPosition", monsterSpawnPosition);
    f("skillDestination", skillDestination);
    f("portalPosition", portalPosition);
    f("TutorialSceneMapIndex", TutorialSceneMapIndex);
    f("TutorialSceneMapID", TutorialSceneMapID);
    f("MobArrange", MobArrange);
    f("PlayerHP", PlayerHP);
    f("InfinitTowerMonsterFloorSeq", InfinitTowerMonsterFloorSeq);
    f("GrindingValue", GrindingValue);
    f("Male", Male);
    f("Female", Female);
    f("PlayerPet", PlayerPet);
}

void GameScene_Tutorial::OnWake() {
    GameScene_Base::OnWake();
    damageProcessor = std::make_shared<DamageProcessor>(true, false, true);
}

void GameScene_Tutorial::Init(const DCharSimpleInfo& character) {
    AppsFlyerPlugin::TutorialStart("TutorialBegin");
    InAppTracker::BattleTutorialStart();

    hero = std::make_shared<DCharSimpleInfo>(character);
    const DCharInfo record(character, PlayerHP, TutorialSceneMapIndex, playerPosition.x, playerPosition.y);
    CharacterManager::Instance()->SelectCharacterData(character, record);
    WearGear();

    const auto world = GameSettingsManager::Instance();
    NextMap() = {TutorialSceneMapIndex, TutorialSceneMapID, playerPosition.x, playerPosition.y};
    world->ClearMapData();
    Resubscribe(world->OnCompletedMapChange, Ref(this), &GameScene_Tutorial::AfterTutorialMapLoad);
    OwnChannel().StartMapLoad();
    NextMap().StartGame();
    FindOwnData()->SetPrimaryWeaponGrind(GrindingValue);
    Resubscribe(NetworkManager::Instance()->OnRestartApp, Tutorial(), &TutorialManager::OnResetAppTutoSetting);
}

void GameScene_Tutorial::WearGear() const {
    UserCharacterData& own = *FindOwnData();
    const Gear& gear = own.Gender == GenderType::MALE ? Male : Female;
    int weapon = 0, shield = 0;
    switch (own.Job()) {
        using enum JobBaseType;
    case WARRIOR: weapon = gear.WarriorWeapon; break;
    case KNIGHT:
        weapon = gear.KnightWeapon;
        shield = gear.KnightShield;
        break;
    case WIZARD: weapon = gear.WizardWeapon; break;
    case EXPLORER: weapon = gear.ExplorerWeapon; break;
    default: break;
    }
    for (const int id : {gear.Armor, gear.Pants, gear.Helmat, weapon, shield}) {
        if (id <= 0) continue;
        const auto item = std::make_shared<UserItemData>();
        item->SetItemId(id);
        item->Init();
        own.SetEquipment(item);
    }
}

/// Shows or hides widgets that aren't needed in the prologue.
void GameScene_Tutorial::ShowStatus(bool isOn) const {
    const auto display = BattleFieldUI::Instance();
    if (!display) return;
    const auto show = [isOn](const auto& widget) {
        if (widget) widget->Object().SetActive(isOn);
    };
    show(display->FieldPlayerStatusUI);
    show(display->EXPBarUI);
    show(display->FeverUI);
    const auto contents = CustomConfig::ContentsActivationSetting();
    const auto progress = display->ObjectOf(HudWidget::TutorialProgress);
    if (progress && contents && contents->UseTutorialProgressBar()) progress->SetActive(isOn);
}

void GameScene_Tutorial::AfterTutorialMapLoad() {
    GameSettingsManager::Instance()->OnCompletedMapChange.Remove(this, &GameScene_Tutorial::AfterTutorialMapLoad);
    ShowStatus(false);
    BattleFieldUI::Instance()->HideBattleFieldContainer(); // hidden until the first lesson
    NPCManager::Instance()->ClearData();
    PortalManager::Instance()->Clear();

    const auto overlay = Overlay();
    overlay->InitTutorialUI();
    overlay->ActivateBattleFieldBlackScr(true, 1);
    CharacterManager::Instance()->AddMyStat();
    CharacterManager::Instance()->CalculateStat();
    Skills().InitEquipSkill();
    OwnCharacter()->playerAttack->SetChargeSkill(nullptr); // charging needs the server's reply, which never comes here
    UIInputManager::Instance()->SetJobSkillIcons();
    const Vector3 start = cMap::MapToWorldCoord(playerPosition.GetVec2(), 0);
    OwnCharacter()->playerMovement->SetToPosition(start.x, start.y);
    CoroutineManager::Instance()->AddCoroutine(this, Lessons());
}

void GameScene_Tutorial::AlertSkipTutorial() {
    OrvaneUIManager::YesNoPopup(cText::GetText(SkipQuestion), Bound(this, [this] { ShutdownTutorial(); }), {}, {}, {},
                                OrvaneUIManager::system);
}

void GameScene_Tutorial::EndLessons() {
    pe.StopProcess();
    if (talkView) SoundManager::ModifyBGMVolume(false);
    Destroy(std::exchange(talkView, nullptr));
    if (const auto runner = CoroutineManager::Instance()) runner->RemoveAllCoroutines(this);
    if (const auto controls = UIInputManager::Instance()) {
        if (std::exchange(isSwapped, false)) controls->SwapSkillRoot();
        controls->input.SetActive(true);
    }
    if (const auto guidance = FieldGuidance::Instance()) {
        guidance->ClearFrameUpdate();
        guidance->ForgetArrival();
        guidance->ClearMonsterPosDic();
        guidance->RemoveAllFieldHighlightByRenderQueue();
    }
    if (const auto display = BattleDisplay::Instance()) display->bd_Shake.Reset();
    ResetPlayerPetData();
}

/// The preference that says whether a hero has finished the prologue. Includes the account, as heroes on other servers
/// may have the same cid.
static std::string OverKey(int cid) { return Format("Prologue_Over_{0}_{1}", OwnAccount().UserPrefsID(), cid); }
bool GameScene_Tutorial::IsOver(int cid) { return Preferences::Has(OverKey(cid)); }

void GameScene_Tutorial::ShutdownTutorial() {
    if (std::exchange(isOver, true)) return;
    Preferences::SetInt(OverKey(hero->cid), 1);
    Preferences::Save();
    InAppTracker::BattleTutorialComplete();
    EndLessons();
    if (const auto overlay = Overlay()) {
        LessonScreens& lessons = *overlay->lessons;
        lessons.ShutdownTutorial();
        lessons.HideMoveUI();
        lessons.HideNormalAttackUI();
        lessons.HideHowToUsePortal();
        lessons.HideMovingJumpUI();
        lessons.HideSkillUI();
        lessons.HideBattleTutorialSkipButton();
        overlay->SetInputButtonEnable(true, true, true);
        overlay->CloseIfNotDestoried();
    }
    GameSettingsManager::Instance()->DeleteGameWorld(true);
    MultiGameManager::Instance()->SendJoinGameMap(*hero);
    CoroutineManager::Instance()->AddCoroutine(this, WatchJoin());
}

/// Waits until the hero has joined the field. If the server refuses the join, the client restarts, as the prologue is
/// already over.
Routine GameScene_Tutorial::WatchJoin() {
    while (OwnChannel().isWaitingResponse) co_yield nullptr;
    co_yield nullptr;
    if (GameSceneManager::Instance()->CurScene() == GameScene::Tutorial)
        NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT);
}

void GameScene_Tutorial::OnDestroy() {
    if (!hero) return; // the prologue wasn't played
    if (!isOver) EndLessons();
    ShowStatus(true);
    if (const auto network = NetworkManager::Instance())
        if (const auto tutorial = Tutorial())
            network->OnRestartApp.Remove(tutorial.Get(), &TutorialManager::OnResetAppTutoSetting);
}
