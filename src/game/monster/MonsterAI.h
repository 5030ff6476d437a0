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

/// The root of a monster in the field, and what decides for it. Under CLIENT control all clients walk it by the same
/// pattern, and the client of its target decides the fight; under SERVER control it follows the server's records.
class MonsterAI : public Component {
public:
    static constexpr float GIVE_UP_TIME = 2;   // seconds
    static constexpr int AVOID_LEVEL_DIF = 10; // a player more levels above it isn't attacked on sight
    static constexpr float bossEntranceTime = 1.7f;

    Signal<> OnAttack, OnDeath;
    bool StopUpdate = false; // it only turns to its target
    int endRandSeed = 0;     // its next place in the shared random table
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

    /// Once it has its spawn record. Gives the seed for the next monster.
    int Init(int monsterKey, int startRandSeed);
    void Appear(); // a boss after its entrance
    int monsterKey() const;
    CharacterStateContainer& CharacterState() const { return *characterState; }
    bool IsServerControlled() const { return aiControlType == eAiControlType::SERVER; }

    // Its state (ai/AiStates.cpp).

    eAiStateType AiStateType() const { return aiStateType; }
    void SetAiStateType(eAiStateType type); // the same one starts anew
    std::shared_ptr<AiState_Base> aiState;
    void SetInput(HORIZONTALINPUT h, VERTICALINPUT v, float moveSpeed, float animSpeed);

    // Fighting.

    std::array<AttackDataValues, 5> atkDatas; // the normal attack, then the skills
    int curSkillNum = 0;
    AttackDataValues& curAtkData() { return atkDatas[static_cast<size_t>(curSkillNum)]; }
    int GetSkillNum(int skillID) const; // 0 if it has no such skill
    void InitAtkDatas();
    void OnHit(const AttackerPacketData& attacker, const VictimPacketData& victim);
    void OnDoHit(); // its attack clip has come to the blow

    // Its target, and what the server says (ai/MonsterTargets.cpp).

    AggroInfo aggro;
    ServerAIDataValues serverAIDatas;
    TargetDistance aggroDis, playerDis, syncDis; // the last: to its pattern's point, or the server's
    void GetEnemyDistance();                     // measures all three anew
    void MeasureAggroDistance();
    /// With cid 0 it keeps the target that it has. A dead monster takes none.
    void SetNewAggro(eAiStateType targetState, int aggroCID, int skillID);
    void OnRecvGiveUpData();
    void OnRecvExitData(int removeCid);
    /// Reads a record from behind its key, and gives the id of the current attack. A short one throws and changes
    /// nothing.
    int RecvMonsterSendData(ServerAI_State cur, ServerAI_State prev, ByteArray& stateData);
    Vector2 GetFixedPosition(float posX, float posY) const; // from hundredths, into its area and onto the ground

    // What differs between the kinds of createDatas (ai/MonsterStrategies.cpp).

    bool broadCast_Aggro(); // it has seen the own character; true ends the search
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
    double nextUpdateTime = std::numeric_limits<double>::max(); // of measuring the distances
    float interval = 1;
};
