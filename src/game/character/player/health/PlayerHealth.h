#pragma once
#include "game/character/player/health/ACharacterHealth.h"
#include "ground/data/tables/sets/JobType.h"

class CharacterStats;

/// How a player's character is hit, dies and revives, and how it uses and regains its job's energy.
class PlayerHealth : public ACharacterHealth {
public:
    Signal<> OnPvPDeath; // raised when the character has lost a duel, and stays alive with 1 HP
    EnergyPoolType energyType = EnergyPoolType::Mana;
    const ::JobType* JobType() const { return jobType; }

    void SetData(); // reads the character's data

    /// The server decides who dies, except in the tutorial and in local dungeons.
    void Hit(const AttackerPacketData& attacker, const VictimPacketData& victim) override;
    void RemoveDebufF(int sleepBuffGroupID) override;
    /// Starts dying. For the hero, then opens the revival window.
    void StartPlayDeath(int hitDirection = 0);
    void PlayDeath(std::function<void()> invokeAtEndOfAnimation) override;
    void Rebirth(int hp);
    /// Also revives the character if necessary. A `resetHP` of -1 means full HP.
    void ResetStatus(int resetHP, int resetEnergy, int resetFV);

    // Energy. Mana regenerates over time; fury increases by hitting and being hit.
    int GetCurrentEnergy() const { return UsesFury() ? FP() : MP(); }
    void SetEnergy(int amount);
    void RefundEnergy(int restore) { SetEnergy(GetCurrentEnergy() + restore); }
    void UseEnergy(int amount); // uses `amount`, minus the reduction from the stats
    void ResetEnergyRegeneration();
    void GetFuryPointByAttack(int hitCounts); // adds fury for hits by this character
    void GetFuryPointByGettingHit();

protected:
    void OnUpdate() override;

private:
    bool UsesFury() const { return energyType == EnergyPoolType::Fury; }
    const CharacterStats& Stats() const;
    int FuryStep() const;
    void FindHitBox();
    void Flinch(const AttackerPacketData& attacker, const VictimPacketData& victim);
    Routine Fall(std::function<void()> atEnd);
    void StopFalling();

    const ::JobType* jobType = nullptr;
    bool regenMana = false;
    float manaRegenTimer = 10; // seconds from one regeneration to the next
    double lastRegenTime = 0;  // unscaled time when mana last regenerated, or when being hit last gave fury
    Routine falling;
};
