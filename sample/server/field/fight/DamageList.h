#pragma once
#include "game/character/combat/hits/CombatPacketData.h"
#include "sample/server/Packed.h"

/// A player's character or a monster, as identified in messages.
struct Combatant {
    AttackPacketType kind;
    int id;

    static Combatant Player(int cid) { return {AttackPacketType::Player, cid}; }
    uint8_t Head(AttackPacketType type) const { return static_cast<uint8_t>(type) | static_cast<uint8_t>(kind); }
};

/// A change of HP that wasn't caused by an attack: what is left, and the difference.
inline std::shared_ptr<ByteArray> LifeRecord(Combatant target, int hp, int change) {
    const bool isPlayer = target.kind == AttackPacketType::Player, heals = change > 0;
    return Packed(isPlayer ? (heals ? 'B' : 'P') : (heals ? 'A' : 'Q'), target.id, hp, std::abs(change));
}

/// Everything that one attack did, with one entry per effect.
struct DamageList {
    std::shared_ptr<GSArray> entries = std::make_shared<GSArray>();

    template <class... T>
    void Add(AttackPacketType type, Combatant target, T... values) {
        entries->AddByteArray(Packed(target.Head(type), target.id, values...));
    }
};
