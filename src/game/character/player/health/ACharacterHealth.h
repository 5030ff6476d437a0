#pragma once
#include "engine/SceneObject.h"
#include "engine/Signal.h"
#include "game/character/combat/hits/HitCounter.h"
#include "game/character/player/CharacterStateContainer.h"
#include "game/character/player/health/HealthStatusCounter.h"

class ACharacterBuff;
class AnimationHit;
class BoxCollider;
class Material;
class PlayerCharacterInit;
class UserCharacterData;
struct AttackerPacketData;
struct BuffGameData;
struct VictimPacketData;

enum class BattleStates : int { None = 0, Attacking = 2, Knocked = 4, Invincible = 8 };

/// The condition of a player or monster: health and energy, battle mode, status effects, and the area where it can be
/// hit.
class ACharacterHealth : public Component {
public:
    std::shared_ptr<CharacterStateContainer> CharacterState;
    int id = 0; // a character's id, or a monster's key in the field
    std::string characterName;
    BattleStates battleState = BattleStates::None; // only set for monsters
    Ref<ACharacterBuff> charBuffManager;
    // Only set for players.
    std::shared_ptr<UserCharacterData> UCD;
    GenderType gender{};
    JobBaseType job{};
    WeaponType weapon{};

    Signal<> OnHPChange, OnMPChange, OnFPChange;
    Signal<> OnHit, OnDeath, OnRevival, OnReset, OnCharDestroy;
    Signal<> OnEnterBattle, OnExitBattle, OnShieldCreated, OnShieldRemoved;

    void SetupEvents(const Ref<PlayerCharacterInit>& playerInit);
    virtual void InitAnimationEventListners(const Ref<AnimationHit>& target) {}
    Faction faction() const { return _faction; }
    void SetFaction(Faction value);
    bool isPlayingSocialMotion() const { return false; }

    // Health, mana, fury and fever. None exceeds its maximum.

    int HP() const { return hp; }
    int MaxHP() const { return maxHP; }
    float HpPercent() const { return Share(hp, maxHP); } // from 0 to 1
    /// First applies the damage that is held back, as the server's value already includes it.
    virtual void SetHP(int value);
    virtual void SetHP_Max() { SetHP(maxHP); }
    virtual void SetHP_Charge(int value) { StoreHP(int64_t{hp} + value); }
    virtual void SetHP_Reduce(int nValue) { StoreHP(int64_t{hp} - nValue); }
    void SetMaxHP(int value);

    int MP() const { return mana.value; }
    int MaxMP() const { return mana.max; }
    float MpPercent() const { return Share(mana.value, mana.max); }
    void SetMP(int value) { mana.Set(value, OnMPChange); }
    void SetMaxMP(int value) { mana.SetMax(value, OnMPChange); }

    int FP() const { return fury.value; }
    int MaxFP() const { return fury.max; }
    float FpPercent() const { return Share(fury.value, fury.max); }
    void SetFP(int value) { fury.Set(value, OnFPChange); }
    void SetMaxFP(int value) { fury.SetMax(value, OnFPChange); }

    int fv = 0, maxFv = 0;

    // Hits (the search for targets is in HitSearch.cpp).

    HitCounter hitCounter;
    Ref<BoxCollider> hitArea;
    Rect HitArea() const; // relative to the model's root
    Rect HitAreaWorldCoord() const;
    virtual bool CanHit() const { return !CharacterState->isDying; }
    virtual void Hit(const AttackerPacketData& attacker, const VictimPacketData& victim) = 0;
    virtual void PlayDeath(std::function<void()> invokeAtEndOfAnimation);
    virtual void RemoveDebufF(int sleepBuffGroupID) = 0;
    void ApplyKnockBack(bool isHuman, int skillID, int hitDirection) {} // does nothing, as knock-back is disabled

    /// Returns at most `count` targets in the areas, those with the lowest sum of distance and HP first, and counts
    /// each as hit. `checkEnemy` limits other players to enemies; `checkAlly` excludes allies. The next search
    /// overwrites the result.
    static const std::vector<Ref<ACharacterHealth>>& GetSortedHits(const CheckHitData& baseCheckHitData,
                                                                   Vector3 basePos, int count, Faction targetFactions,
                                                                   const std::vector<Rect>& areaList, bool checkEnemy,
                                                                   bool checkAlly);
    static Ref<ACharacterHealth> Find(Faction faction, int id); // only finds enabled components

    // Battle mode, which ends a few seconds after the last attack or hit.

    float BattleExitTimer = 5;
    void StartBattleTimer(float extraTimer);
    void ResetBattleTimer() { battleEndTime = 0; }

    // Buffs and status effects.

    HealthStatusCounter healthStatusCounter;
    std::vector<std::shared_ptr<Material>> matList; // the materials that are tinted during a status effect
    void AddStatus(E_HEALTH_STATUS status);
    void RemoveStatus(E_HEALTH_STATUS status);
    void ClearStatus(); // only removes the tint

    void AddMovementBuff(const BuffGameData* buff);
    void RemoveMovementBuff(const BuffGameData* buff);
    bool m_bHasShield = false;
    void AddShield() {
        m_bHasShield = true;
        OnShieldCreated();
    }
    void RemoveShield() {
        m_bHasShield = false;
        OnShieldRemoved();
    }

    int& MoveCounter() const { return CharacterState->moveCounter; }
    int& AttackCounter() const { return CharacterState->attackCounter; }
    int& SkillCounter() const { return CharacterState->skillCounter; }
    float& ExtraMovementSpeed() const { return CharacterState->extraSpeed; }
    void Reset(); // removes the effects of all buffs except the shield

    // Tapping another player opens a popup with possible actions.

    bool ignorePlayerTouch = false;
    void TouchEventRegister(SceneObject& modelRoot);

    void NameFields(Fields& f) override;
    void OnEnable() override { Enlist(*this); }
    void OnFrame() override;
    void OnDisable() override { Delist(*this); }
    void OnDestroy() override { OnCharDestroy(); }

protected:
    void LandHeldDamage();

    struct EnergyPool {
        int value = 0, max = 0;
        void Set(int newValue, const Signal<>& changed);
        void SetMax(int newMax, const Signal<>& changed);
    };
    virtual void OnUpdate() {} // called in each frame

    Ref<PlayerCharacterInit> playerInit;
    int hp = 0, maxHP = 0;
    EnergyPool mana, fury;

private:
    static void Enlist(ACharacterHealth& item);
    static void Delist(ACharacterHealth& item);
    static float Share(int part, int whole) { return whole ? static_cast<float>(part) / static_cast<float>(whole) : 0; }
    void StoreHP(int64_t value);
    void ShowStatus(E_HEALTH_STATUS status);
    void UpdateExtraSpeed();
    void OnTouchOtherCharacter();

    Faction _faction = Faction::None;
    double battleEndTime = 0;
    std::vector<const BuffGameData*> movementBuffList;
};
