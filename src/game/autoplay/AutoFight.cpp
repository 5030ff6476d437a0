// Auto hunting: which monster to fight, and with which skills.
#include "engine/Format.h"
#include "game/autoplay/PlayerAutoAI.h"
#include "game/autoplay/PlayerAutoSettings.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/director/BattleDisplay.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/body/MonsterMovement.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/core/util/CommonUtilRoutines.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

bool PlayerAutoAI::StartAutoFight(int monsterID) {
    if (FindOwnData()->PrimaryWeapon() == 0) {
        WarnInField(PlayerAutoAI::NoWeaponText);
        StopAuto();
        return false;
    }
    const int map = CurMapIndex();
    if (!CanPlayAuto(map, AUTO_TYPE::HUNTING)) return false;
    targetMonster_ID = monsterID;
    OnAutoStart(AUTO_TYPE::HUNTING);
    if (!SetAutoFightMonsterList()) {
        OnErrorAutoMove(Format("StartAutoFight 현재 맵({1})에서 몬스터({0}) 찾기 에러!! ", monsterID, map));
        return false;
    }
    if (!TargetFindNodeLeap) TargetFindNodeLeap = std::make_shared<MapNodeMobLeap>(map, monsterID);
    isHunting = true;
    SetAutoMoveState(AutoFight_Find);
    SwitchAutoPotion(true);
    return true;
}

// The target.

/// Removes monsters that are too strong, as the player may not be watching the hunt. Keeps those that attack the hero,
/// and all of them if every monster is too strong.
static void KeepToBeatable(std::vector<int>& monsters) {
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    if (!map || map->eMapInfoType != MapInfoType::FIELD) return;
    const auto isTooStrong = [](int key) {
        constexpr int levelsAbove = 5, levelsOfABoss = 10;
        const auto monster = MonsterSpawnManager::Instance()->GetMonsterAI(key);
        if (!monster || monster->aggro.isPlayerMine()) return false;
        const bool isBoss = monster->aiGradeType != eAiGradeType::NORMAL;
        return (isBoss && UserGameSettings::AllowAvoidBoss()) ||
               monster->monsterDatas.level() + isBoss * levelsOfABoss > OwnData().Level() + levelsAbove;
    };
    if (!std::ranges::all_of(monsters, isTooStrong)) std::erase_if(monsters, isTooStrong);
}

/// True if a monster of this kind lives on the map, but is dead and hasn't respawned yet.
static bool IsAwaited(int kind, int map) {
    const auto places = MobArrangeManager::Instance()->mobArrangeDic.All(map);
    return std::ranges::count(places, kind, &MOBARRANGE::MobID) > 0 &&
           MonsterSpawnManager::Instance()->GetMonsterKeyList(kind, MonsterAIType::NONE).empty();
}

static MonsterAIType Avoided() {
    return UserGameSettings::AllowAvoidBoss() ? MonsterAIType::FIELD_RAID_BOSS : MonsterAIType::NONE;
}

bool PlayerAutoAI::SetAutoFightMonsterList() {
    const auto monsters = MonsterSpawnManager::Instance();
    const auto except = Avoided();
    monsterList = targetMonster_ID == AnyMonster ? monsters->GetMonsterKeyList(except)
                                                 : monsters->GetMonsterKeyList(targetMonster_ID, except);
    std::erase_if(monsterList, [this](int key) { return key != 0 && std::ranges::count(monsterBlackList, key) > 0; });
    if (targetMonster_ID == AnyMonster) KeepToBeatable(monsterList);
    return !monsterList.empty() || IsAwaited(targetMonster_ID, CurMapIndex()) ||
           // more monsters will appear in a solo dungeon
           GameSceneManager::Instance()->CurScene() == GameScene::LocalDungeon;
}

/// The monsters that are attacking the hero.
static std::vector<int> Attackers() {
    const auto monsters = MonsterSpawnManager::Instance();
    std::vector<int> keys = monsters->GetMonsterKeyList(Avoided());
    std::erase_if(keys, [&](int key) { return !monsters->GetMonsterAI(key)->aggro.isPlayerMine(); });
    return keys;
}

void PlayerAutoAI::ChooseTarget() {
    const auto nearestOf = [line = LineAt(Tile())](const std::vector<int>& keys) {
        return MonsterSpawnManager::Instance()->GetNearestMonsterAI(keys, line, true, true, true, true);
    };
    auto nearest = nearestOf(monsterList);
    if (!nearest) nearest = nearestOf(Attackers()); // while waiting for a target, the hero still fights back
    if (std::exchange(curMonAI, nearest) != nearest && nearest) StartRoutine(PointAt(nearest));
}

/// Attacks a boss next to the hero. A hunt skips bosses that are too strong, but the player may have led the hero to
/// one. Does nothing if the settings say to avoid bosses.
bool PlayerAutoAI::TurnToBossBeside() {
    constexpr float beside = 3;
    if (!isHunting || targetMonster_ID != AnyMonster || UserGameSettings::AllowAvoidBoss()) return false;
    const auto monsters = MonsterSpawnManager::Instance();
    std::vector<int> bosses = monsters->GetMonsterKeyList(MonsterAIType::NONE);
    std::erase_if(bosses, [&](int key) { return monsters->GetMonsterAI(key)->aiGradeType == eAiGradeType::NORMAL; });
    const auto boss = monsters->GetNearestMonsterAI(bosses, 0, true, true, true, true);
    if (!boss) return false;
    const Vector2 way = (boss->Object().Position() - Object().Position()).XY();
    const bool isSteeredAway = way.x * static_cast<float>(CharacterState->facingDirection) < 0;
    if (isSteeredAway || way.Length() > beside) return false;
    ResetRoute();
    curMonAI = boss;
    StartRoutine(PointAt(boss));
    SetAutoMoveState(AutoFight_Run);
    return true;
}

/// Points at the target until it is dead or replaced. Waits for a boss that hasn't appeared yet.
Routine PlayerAutoAI::PointAt(Ref<MonsterAI> target) {
    const auto isOver = [self = Ref(this), target] {
        return !self || !target || target != self->curMonAI || target->CharacterState().isDying;
    };
    while (!isOver() && !target->prefabDatas.modelRoot->ActiveInScene()) co_yield nullptr;
    if (isOver()) co_return;
    using Display = BattleDisplay;
    constexpr auto pointer = Display::eScreenPointerType::AUTO_POINTER;
    const float top = 2 * target->monsterHealth->actualCenterHeight;
    const auto display = Display::Instance();
    display->bd_OffScreenPointer.Play(pointer, Display::ePointerAnimation::TWEEN_SCALE, &target->Object(),
                                      {0, top + 0.25f, 0}, isOver, true, true, 0.05f);
    display->bd_OnScreenPointer.Play(pointer, Display::ePointerDirection::DOWN, &target->Object(), {0, top + 0.6f, 0},
                                     isOver);
}

void PlayerAutoAI::FindStep() {
    ChooseTarget();
    if (curMonAI) return SetAutoMoveState(AutoFight_Run);
    LetGo();
    StartAutoFight(targetMonster_ID);
}

// Walking to the target.

void PlayerAutoAI::ApproachStep() {
    if (!std::exchange(isOverMoveTimeAutoFightRun, true) && curMonAI && curMonAI->aggro.isLocked()) ChooseTarget();
    if (curMonAI) setAutoFightData();
    else StartAutoFight(targetMonster_ID);
}

void PlayerAutoAI::setAutoFightData() {
    constexpr const char* outside = "현재 맵좌표를 찾지 못했습니다.";
    const auto world = GameSettingsManager::Instance();
    const int x = curMonAI->monsterMovement->NextX(), y = curMonAI->monsterMovement->NextY();
    if (x == -1 || y == -1) return OnErrorAutoMove(Format("맵위치를 찾을 수 업습니다., ({0},{1})", x, y));
    const MapCell goal = world->GetMapXYtoMapXY(x, y), start = GroundTile();
    if (!IsInMap(goal)) return OnErrorAutoMove(Format("{0}({1},{2})", outside, curMonAI->monsterKey(), goal.x));
    if (!IsInMap(start)) return OnErrorAutoMove(Format("{0},{1} ({2},{3})", outside, Tile().x, Tile().y, start.x));

    const int line = curMonAI->monsterDatas.spawnATR();
    world->FindATRLineData_(LineAt(start), line, [&](bool found, const std::vector<MapATR>& links) {
        if (!found) return OnErrorAutoMove(Format("맵위치를 찾을 수 업습니다., ({0},{1}, {2})", x, y, line));
        if (!links.empty() && links.front().ATREndLine != LineAt(start)) return StartWalk(links, goal);
        curMapATRList.assign(links.begin(), links.end());
        SetAutoMoveState(MapMoving_StartCheck);
    });
}

// The fight.

/// Whether the boss that this hunt is for has been killed: then the hunt ends.
static bool HasFoundHisBoss(int sought, const MonsterAI& target) {
    using enum MonsterAIType;
    const MonsterAIType type = target.monsterDatas.monsterAIType();
    return sought == target.monsterDatas.monsterID() && target.CharacterState().isDying &&
           (type == FIELD_SPAWN_BOSS || type == FIELD_RAID_BOSS);
}

void PlayerAutoAI::AttackStep() {
    const CharacterStateContainer& state = *CharacterState;
    const int line = LineAt(Tile());
    if (!curMonAI || line == 0) return void(StartAutoFight(targetMonster_ID));
    MonsterAI& target = *curMonAI;
    if (line != target.monsterDatas.spawnATR()) return SetAutoMoveState(AutoFight_Run);
    if (target.CharacterState().isDying || (target.monsterDatas.isFieldNormal() && target.aggro.isLocked())) {
        LetGo(); // stop walking: all targets may stay dead for a while
        if (state.isAttacking) return;
        if (HasFoundHisBoss(targetMonster_ID, target)) return StopAuto();
        StartAutoFight(targetMonster_ID);
        return;
    }

    const float autoFightDistance = SetNextAutoSkill();
    TargetDistance& distance = target.playerDis;
    distance.updateInfo(target.Object().Position().XY(), Object().Position().XY());
    const int away = static_cast<int>(distance.horzDir());
    const bool onFoot = state.movementState == MovementStates::Idle || state.movementState == MovementStates::Move;
    const bool level = target.monsterDatas.flies() || distance.vertDir() == VERTICALINPUT::NONE;
    const auto walk = [this](int direction) { Steer(playerMovement->IsMovementActive() ? direction : 0, 0); };
    if (state.facingDirection == away) return walk(-away);
    if (!onFoot || !level || distance.SqrD > autoFightDistance) return walk(state.facingDirection);
    walk(0);
    if (!isCheckingAutoFight) CheckAutoFightLimitTime(0);
    PushAttack();
}

int PlayerAutoAI::GetUsableSkill() const {
    using enum SkillType;
    static const std::vector<SkillType> notByItself{PASSIVE, CHARGESKILL, AURA_SKILL};
    const auto settings = *PlayerAutoSettings::Instance()->m_CurrAutoSetting;
    if (!settings) return -1;
    const SkillAutoSetting* best = nullptr;
    for (const SkillAutoSetting& slot : settings->m_AutoSettingList) {
        if (!playerAttack->CanUseSkill(slot.m_nIndex) || playerAttack->IsTypeOrSkill(slot.m_nIndex, notByItself))
            continue;
        if (playerInit->playerHealth->HpPercent() > slot.GetHpConditionPercent()) continue;
        if (!best || slot.GetPriority() < best->GetPriority()) best = &slot;
    }
    return best ? best->m_nIndex : -1;
}

float PlayerAutoAI::SetNextAutoSkill() {
    m_nNext_Skill_Index = GetUsableSkill();
    if (m_nNext_Skill_Index == -1) return 0.66f * playerAttack->GetBasicAttackAreaWidth();
    return std::max(playerAttack->GetSkillAttackAreaWidth(m_nNext_Skill_Index), D_MIN_AUTO_SKILL_DISTANCE);
}

void PlayerAutoAI::PushAttack() {
    PlayerBaseAttack& attack = *playerAttack;
    if (!attack.AttackFinished() && !attack.CanReserveAttack() && !attack.CanReserveSkill()) return;
    const auto reserved = attack.reservedAttack();
    auto& tapped = m_ReservePetSkill_IndexList;
    if (!tapped.empty() && (!reserved || reserved->attackGroup->protocolType == eAttackProtocolType::NORMAL)) {
        const int slot = tapped.front();
        if (!attack.CanUseSkill(slot) || attack.ClickSkill(slot)) std::erase(tapped, slot);
    } else if (!reserved && CharacterState->CanAttack()) {
        if (m_nNext_Skill_Index != -1) attack.ClickSkill(m_nNext_Skill_Index);
        else attack.RequestUseNormalAttack();
    }
}

// Uses the buffs and heals that the player has tapped. They need no target, so this also works while walking.
void PlayerAutoAI::UseTappedHelp() {
    if (curAutoMoveState == AutoFight_Attack || IsPadTouched() || !playerAttack->AttackFinished()) return;
    if (CharacterState->movementState == MovementStates::Air) return;
    const auto isUsed = [this](int slot) {
        using enum SkillType;
        return playerAttack->IsTypeOrSkill(slot, {BUFF, HEAL, PARTYBUFF, PARTYHEAL, AREABUFF, AREAHEAL}) &&
               playerAttack->CanUseSkill(slot) && playerAttack->ClickSkill(slot);
    };
    const auto used = std::ranges::find_if(m_ReservePetSkill_IndexList, isUsed);
    if (used != m_ReservePetSkill_IndexList.end()) m_ReservePetSkill_IndexList.erase(used);
}

void PlayerAutoAI::EnqueueSkillInput(int index) {
    const auto button = BattleFieldUI::Instance()->autoButtonUI;
    if (!button || !button->IsAutoMode()) return;
    if (std::erase(m_ReservePetSkill_IndexList, index) == 0) m_ReservePetSkill_IndexList.push_back(index);
}

// A monster that can't be hit for two time limits in a row is skipped, unless it attacks the hero.

void PlayerAutoAI::CheckAutoFightLimitTime(int count) {
    isCheckingAutoFight = true;
    const auto isSettled = [this] {
        if (curAutoMoveState != AutoFight_Attack) isCheckingAutoFight = false;
        else if (std::exchange(playerAttack->hitSuccessed, false)) CheckAutoFightLimitTime(0);
        else return false;
        return true;
    };
    const auto timeIsUp = [this, count] {
        if (CharacterState->isDying || curAutoMoveState == None) return;
        if (count == 0) CheckAutoFightLimitTime(1);
        else GiveUpTarget();
    };
    fightTimeLimit = CommonUtil::CheckConditionLimitTime(overTimeAutoFightState, isSettled, timeIsUp);
    StartRoutine(fightTimeLimit);
}

void PlayerAutoAI::GiveUpTarget() {
    const bool isOurs = curMonAI && curMonAI->aggro.isExist() && !curMonAI->aggro.isLocked();
    if (curMonAI && !isOurs && std::ranges::count(monsterBlackList, curMonAI->monsterKey()) == 0) {
        monsterBlackList[monsterBlackListIndex] = curMonAI->monsterKey();
        monsterBlackListIndex = (monsterBlackListIndex + 1) % monsterBlackList.size();
    }
    isCheckingAutoFight = false;
    StartAutoFight(targetMonster_ID);
}
