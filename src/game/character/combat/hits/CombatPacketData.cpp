#include "game/character/combat/hits/CombatPacketData.h"

#include "user/character/OwnData.h"

VictimPacketData::VictimPacketData(int id, int damageAmount, Faction faction, eDamageCondition damageCondition)
    : id(id), damageAmount(damageAmount), faction(faction), damageCondition(damageCondition) {
    SetDamageCondition();
}

static Faction SideOf(int id, AttackPacketType type) {
    if (type == AttackPacketType::Monster) return Faction::Monster;
    if (type != AttackPacketType::Player) return Faction::Player;
    return IsOwnCharacter(id) ? Faction::Player : Faction::OtherPlayer;
}
VictimPacketData::VictimPacketData(int id, int damageAmount, AttackPacketType type, eDamageCondition damageCondition)
    : VictimPacketData(id, damageAmount, SideOf(id, type), damageCondition) {}

void VictimPacketData::SetDamageCondition() {
    using enum eDamageCondition;
    const auto has = [this](eDamageCondition bit) {
        return (static_cast<int>(damageCondition) & static_cast<int>(bit)) != 0;
    };
    isCrit = has(Critical);
    isDead = has(Dead);
    isAlreadyDead = has(Deaded);
    isDodge = has(Dodge);
    isImmune = has(Immune);
    isDot = has(Dot);
    isDown = has(Down);
    isPvPDead = has(DeadPvP);
    isBlocked = has(Block);
}
