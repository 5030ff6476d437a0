#pragma once

#include <array>

#include "engine/Component.h"
#include "engine/Signal.h"
#include "game/character/player/CharacterStateContainer.h"
#include "game/monster/ai/AggroInfo.h"
#include "game/monster/ai/AiStates.h"
#include "game/monster/ai/AttackDataValues.h"
#include "game/monster/ai/MonsterCreateDataValues.h"
#include "game/monster/ai/MonsterDataValues.h"
#include "game/monster/ai/ServerAIDataValues.h"
#include "game/monster/ai/TargetDistance.h"
#include "game/monster/body/MonsterPrefabValues.h"

class AnimationHit;
class ByteArray;
class CharacterUI;
class MonsterAnimation;
class MonsterAttack;
class MonsterBuff;
class MonsterEffect;
class MonsterHealth;
class MonsterMovement;
class MonsterSound;
struct AttackerPacketData;
struct VictimPacketData;

/// The root component of a monster in the field, with its AI. Under CLIENT control, all clients move it by the same
/// pattern, and its target's client controls its attacks; under SERVER control, it follows the server's records.
class MonsterAI : public Component {
public:
    static constexpr float GIVE_UP_TIME = 2; // seconds
    // a monster doesn't attack on sight if the player is more levels above it than this
    static constexpr int AVOID_LEVEL_DIF = 10;
    static constexpr float bossEntranceTime = 1.7f;

    Signal<> OnAttack, OnDeath;
    bool StopUpdate = false; // if true, the monster only turns to its target
    int endRandSeed = 0;     // the monster's next index in the shared random table
    eAiControlType aiControlType = eAiControlType::CLIENT;
    eAiGradeType aiGradeType = eAiGradeType::NORMAL;

    Ref<MonsterBuff> monsterBuff;
    Ref<MonsterHealth> monsterHealth;
    Ref<MonsterEffect> monsterEffect;
    Ref<MonsterMovement> monsterMovement;
    Ref<MonsterAnimation> monsterAnimation;
    Ref<CharacterUI> charUIManager;
    Ref<MonsterSound> monsterSound;
    Ref<MonsterAttack> monsterAttack;
    Ref<AnimationHit> modelAnimationHit;
    const std::shared_ptr<CharacterStateContainer> characterState = std::make_shared<CharacterStateContainer>();

    MonsterCreateDataValues createDatas;
    MonsterDataValues monsterDatas;
    MonsterPrefabValues prefabDatas;

    /// Call after setting the monster's spawn data. Returns the seed for the next monster.
    int Init(int monsterKey, int startRandSeed);
    void Appear(); // for a boss, called after its entrance
    int monsterKey() const;
    CharacterStateContainer& CharacterState() const { return *characterState; }
    bool IsServerControlled() const { return aiControlType == eAiControlType::SERVER; }

    // State (ai/AiStates.cpp).

    eAiStateType AiStateType() const { return aiStateType; }
    void SetAiStateType(eAiStateType type); // also restarts the current state
    std::shared_ptr<AiState_Base> aiState;
    void SetInput(HORIZONTALINPUT h, VERTICALINPUT v, float moveSpeed, float animSpeed);

    // Attacks.

    std::array<AttackDataValues, 5> atkDatas; // the normal attack, followed by the skills
    int curSkillNum = 0;
    AttackDataValues& curAtkData() { return atkDatas[static_cast<size_t>(curSkillNum)]; }
    int GetSkillNum(int skillID) const; // the number of a skill; 0 if the monster doesn't have it
    void InitAtkDatas();
    void OnHit(const AttackerPacketData& attacker, const VictimPacketData& victim);
    void OnDoHit(); // called when the attack's clip reaches the hit

    // The monster's target, and the server's commands (ai/MonsterTargets.cpp).

    AggroInfo aggro;
    ServerAIDataValues serverAIDatas;
    // distances to the target, to the hero, and to the point given by the patrol or the server
    TargetDistance aggroDis, playerDis, syncDis;
    void GetEnemyDistance(); // measures all three distances again
    void MeasureAggroDistance();
    /// Gives the monster a new target and state. With cid 0 it keeps its current target. Ignored if the monster is
    /// dead.
    void SetNewAggro(eAiStateType targetState, int aggroCID, int skillID);
    void OnRecvGiveUpData();
    void OnRecvExitData(int removeCid);
    /// Reads the part of a record that follows the key, and returns the id of the current attack. If the record is too
    /// short, throws without changing anything.
    int RecvMonsterSendData(ServerAI_State cur, ServerAI_State prev, ByteArray& stateData);
    // converts from hundredths, and moves the point onto the ground of the monster's area
    Vector2 GetFixedPosition(float posX, float posY) const;

    // Behaviour that depends on createDatas (ai/MonsterStrategies.cpp).

    bool broadCast_Aggro(); // call when the monster sees the hero; returns true to end the search
    void broadCast_Casting(const MonsterSkillGameData& skill);
    void broadCast_GiveUp();
    void startRespawn();
    void startKnockBack(const AttackerPacketData& attacker);
    void addKillCount(const AttackerPacketData& attacker);
    MonsterTargetType getTargetType() const;

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFixedStep() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnQuit() override { isQuitting = true; }
    void OnDestroy() override;

private:
    void InitParts();
    void ShowTaunt(int skillID);

    eAiStateType aiStateType = eAiStateType::NONE;
    bool isQuitting = false;
    double nextUpdateTime = std::numeric_limits<double>::max(); // when to measure the distances again
    float interval = 1;
};
