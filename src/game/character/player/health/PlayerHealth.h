#pragma once
#include "game/character/player/health/ACharacterHealth.h"
#include "ground/data/tables/sets/JobType.h"

class CharacterStats;

/// How a player's character takes hits, dies and revives, and spends and regains its job's energy.
class PlayerHealth : public ACharacterHealth {
public:
    Signal<> OnPvPDeath; // a hit lost it the duel; it lives on with 1 HP
    EnergyPoolType energyType = EnergyPoolType::Mana;
    const ::JobType* JobType() const { return jobType; }

    void SetData(); // from the character's data

    /// The server says who dies, but for the tutorial and local dungeons.
    void Hit(const AttackerPacketData& attacker, const VictimPacketData& victim) override;
    void RemoveDebufF(int sleepBuffGroupID) override;
    /// Dies; once the own character lies on the ground it is offered revival.
    void StartPlayDeath(int hitDirection = 0);
    void PlayDeath(std::function<void()> invokeAtEndOfAnimation) override;
    void Rebirth(int hp);
    /// Revives it too, if need be. An HP of -1 is all.
    void ResetStatus(int resetHP, int resetEnergy, int resetFV);

    // Energy: mana comes back with time, fury with hits given and taken.
    int GetCurrentEnergy() const { return UsesFury() ? FP() : MP(); }
    void SetEnergy(int amount);
    void RefundEnergy(int restore) { SetEnergy(GetCurrentEnergy() + restore); }
    void UseEnergy(int amount); // less what the stats take off
    void ResetEnergyRegeneration();
    void GetFuryPointByAttack(int hitCounts); // adds it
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
    float manaRegenTimer = 10; // seconds from one gain to the next
    double lastRegenTime = 0;  // unscaled; of fury: when a hit last gave some
    Routine falling;
};
