#include "game/autoplay/PlayerAutoAI.h"

#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerForce.h"
#include "game/character/player/PlayerHPPotion.h"
#include "game/character/player/PotionButtonUI.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/world/CommonUtilField.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/MapSetting.h"
#include "ground/core/Debugs.h"
#include "ground/core/PerHero.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/character/quests/CharacterQuestInfo.h"

COMPONENT(PlayerAutoAI);

namespace {

constexpr int FailedText = 263106, NoMovingHereText = 262513, NoHuntingHereText = 262514;
constexpr int NoPotionsText = 917707, MorePotionsText = 917708;
constexpr int PotionsWhileHunting = 1, PotionsAlways = 2;

// whether the player was told that the potions are used up; reset when there are potions again, but not by a map change
// or reconnect
PerHero<bool> isToldOfNoPotions;

} // namespace

void PlayerAutoAI::SetupEvents(const Ref<PlayerCharacterInit>& root) {
    playerInit = root;
    CharacterState = root->characterState;
    playerMovement = root->playerMovement;
    playerAttack = root->playerAttack;

    OnErrorAutoMove.Add(this, &PlayerAutoAI::HandleError);
    GameSceneManager::Instance()->OnEndSceneChange.Add(this, &PlayerAutoAI::StopAutoIfCurSceneIsInvalidScene);
    const auto world = GameSettingsManager::Instance();
    world->OnStartMapChange.Add(this, &PlayerAutoAI::OnMapChange_Start);
    world->OnStartGame.Add(this, &PlayerAutoAI::OnMapChange_Complete);
    VPad& pad = UIInputManager::Instance()->vPad;
    pad.OnChangeHorizontalInput.Add(this, [this](HORIZONTALINPUT input) { padHorizontal = input; });
    pad.OnChangeVerticalInput.Add(this, [this](VERTICALINPUT input) { padVertical = input; });
}

// Starting and stopping.

bool PlayerAutoAI::CanPlayAuto(int mapIndex, AUTO_TYPE type) {
    const auto maps = CustomConfig::MapSetting();
    if (!maps || type == AUTO_TYPE::NONE) return true;
    const bool hunts = type == AUTO_TYPE::HUNTING;
    if (hunts ? maps->IsAutoAttack(mapIndex) : maps->IsAutoMove(mapIndex)) return true;
    TellInField(hunts ? NoHuntingHereText : NoMovingHereText);
    StopAuto();
    return false;
}

void PlayerAutoAI::StopAuto() {
    SwitchAutoPotion(false);
    curMonAI = nullptr;
    monsterList.clear();
    monsterBlackList = {};
    CompleteAutoMove(nullptr);
}

void PlayerAutoAI::HandleError(const std::string& message) {
    Debugs::Log(message);
    if (!IsOnTheWay()) TellInField(FailedText);
    StopAuto();
}

void PlayerAutoAI::StopAutoIfCurSceneIsInvalidScene(const GameScene* scene) {
    if (scene != GameScene::Field) StopAuto();
}

int PlayerAutoAI::CurMapIndex() {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    return map ? map->MapIndex : 0;
}

// The states.

void PlayerAutoAI::SetAutoMoveState(eAutoMoveState state, bool loadMapChange) {
    if (state == curAutoMoveState) return;
    if (curAutoMoveState == MapMoving_KeyRun || curAutoMoveState == AutoFight_Run) countErrorFindATR = 0;
    curAutoMoveState = state;
    OnAutoStateChange(state);
    if (state != curAutoMoveState) return; // an event handler has already changed the state again

    switch (state) {
    case None:
        ResetRoute();
        m_ReservePetSkill_IndexList.clear();
        isHunting = false;
        curMonAI = nullptr;
        TargetFindNodeLeap = nullptr;
        countErrorFindATR = 0;
        break;
    case MapNode_Run:
        m_runMapNode = runMapNode(loadMapChange);
        StartRoutine(m_runMapNode);
        break;
    case MapNode_MapChange: IsActionKeyComplete = false; break;
    case MapMoving_StartCheck: SetAutoMoveState(curMapATRList.empty() ? MapMoving_EndCheck : MapMoving_Run); break;
    case MapMoving_KeyRun:
        keyRunStartInfo = {Tile(), LineAt(Tile())};
        IsActionKeyComplete = false;
        [[fallthrough]];
    case MapMoving_Run:
        LimitWalkTime();
        RunStep();
        break;
    case MapMoving_EndCheck: EndCheck(); break;
    case AutoFight_Find:
    case AutoFight_Run: isOverMoveTimeAutoFightRun = false; break;
    case AutoFight_Attack:
        isCheckingAutoFight = false;
        // stop the time limit here, as it can't see changes between frames
        if (fightTimeLimit) StopRoutine(std::exchange(fightTimeLimit, nullptr));
        break;
    default: break;
    }
}

void PlayerAutoAI::OnFixedUpdate() {
    DoAutoPotion();
    if (curAutoMoveState == None) {
        reFindRequired = false;
        return;
    }
    if (CharacterState->isDying) return OnErrorAutoMove("캐릭터가 사망, 자동이동 상태 초기화!!");

    if (curAutoMoveState == MapNode_MapChangeWait) return; // the walk will be planned again on the next map
    if (IsPadTouched()) {
        // The joystick only reports changes. Set its current direction, or the keys that auto play holds would stay
        // pressed.
        if (!std::exchange(reFindRequired, true)) playerMovement->SetInput(padHorizontal, padVertical, false);
    } else if (std::exchange(reFindRequired, false)) {
        countErrorFindATR = 0;
        if (!TurnToBossBeside()) repeatSetFindMapNode();
    }
    UseTappedHelp();
    RunStep();
}

void PlayerAutoAI::RunStep() {
    if (IsPadTouched()) return;
    switch (curAutoMoveState) {
    case MapNode_MapChange: return MapChangeStep();
    case MapMoving_Run: return WalkStep();
    case MapMoving_KeyRun: return KeyStep();
    case AutoFight_Find: return FindStep();
    case AutoFight_Run: return ApproachStep();
    case AutoFight_Attack: return AttackStep();
    default: return;
    }
}

// Steering.

bool PlayerAutoAI::IsPadTouched() { return !UIInputManager::Instance()->vPad.CanPlayAuto(); }

void PlayerAutoAI::Steer(int horizontal, int vertical) {
    playerMovement->rawHInput = static_cast<HORIZONTALINPUT>(horizontal);
    playerMovement->rawVInput = static_cast<VERTICALINPUT>(vertical);
}

void PlayerAutoAI::LetGo() {
    if (IsPadTouched()) return;
    Steer(0, 0);
    playerMovement->rawJumpInput = false;
}

// Potions.

void PlayerAutoAI::SwitchAutoPotion(bool on) {
    IsActiveAutoPotion = on;
    const int option = UserGameSettings::AllowAutoPotion();
    if (const auto button = BattleFieldUI::Instance()->PotionButtonUI)
        button->SetAutoPotionAnim(option == PotionsAlways || (on && option == PotionsWhileHunting));
}

void PlayerAutoAI::DoAutoPotion() {
    const int option = UserGameSettings::AllowAutoPotion();
    if (option != PotionsAlways && !(option == PotionsWhileHunting && IsActiveAutoPotion)) return;
    const auto potion = playerInit->hpPotion;
    const auto own = FindOwnData(); // null once the game has returned to the title
    if (CharacterState->isDying || !potion || !own) return;
    const bool isEmpty = potion->UseablePotionCount() < 1;
    const float hp = playerInit->playerHealth->HpPercent();
    if (!isEmpty && own->hp_potion > 0) *isToldOfNoPotions = false;
    if (hp >= 1 || hp > UserGameSettings::AutoPotionPercent()) return;
    if (isEmpty) TellOfNoPotions();
    else if (!potion->IsCoolTime() && !potion->IsRequesting()) potion->UseHPPotion();
}

/// Tells the player that the potions are used up. As the player may not be watching the hunt, this is a notice, which
/// waits for its turn and covers nothing.
void PlayerAutoAI::TellOfNoPotions() {
    if (!IsActiveAutoPotion || !CommonUtil::IsField() || PlayerForce::IsInDuel()) return;
    if (std::exchange(*isToldOfNoPotions, true)) return;
    constexpr float seconds = 5;
    NotificationInfo news{NotificationType::NONE, 0, seconds, cText::GetText(NoPotionsText),
                          cText::GetText(MorePotionsText)};
    news.worth = {NewsWorth::Forever, [] { return *isToldOfNoPotions; }};
    AddNotice(std::move(news));
}

IMPLEMENT_HOOK(WalkForQuest, [](std::shared_ptr<MapNodeLeap> way) {
    if (const auto player = OwnCharacter()) player->playerAI->StartAutoMove(std::move(way), AUTO_TYPE::QUEST);
});
