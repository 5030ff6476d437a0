#pragma once

struct CheckHitData;

/// Works the damage out as the server would, for the prologue.
void HitLocally(CheckHitData& data); // game/tutorial

/// Decides, for one scene, whom the own character may hit and who works the damage out (game/character/combat/hits).
class DamageProcessor {
public:
    DamageProcessor(bool enableMonster, bool enableFreePvP, bool localDamage)
        : enableMonster(enableMonster), enableFreePvP(enableFreePvP), localDamage(localDamage) {}

    bool enableMonster;
    bool enableFreePvP;               // all players but allies
    bool enableRestrictedPvP = false; // players marked as enemies
    bool localDamage;                 // the client, in place of the server

    void Execute(CheckHitData& data) const;
};
