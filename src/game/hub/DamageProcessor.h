#pragma once

struct CheckHitData;

/// Calculates the damage like the server does, for the prologue.
void HitLocally(CheckHitData& data); // game/tutorial

/// Decides, for one scene, whom the hero can hit and who calculates the damage (game/character/combat/hits).
class DamageProcessor {
public:
    DamageProcessor(bool enableMonster, bool enableFreePvP, bool localDamage)
        : enableMonster(enableMonster), enableFreePvP(enableFreePvP), localDamage(localDamage) {}

    bool enableMonster;
    bool enableFreePvP;               // the hero can hit all players except allies
    bool enableRestrictedPvP = false; // the hero can hit players marked as enemies
    bool localDamage;                 // the client calculates damage, not the server

    void Execute(CheckHitData& data) const;
};
