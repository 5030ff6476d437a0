#pragma once
#include "ground/data/tables/items/OptionType.h"
#include "sample/server/field/fight/DamageList.h"

#include <optional>

struct BuffData;

/// The buffs on a monster or character (`character.Of<Buffs>()`). They end by the world's clock, without a message.
class Buffs {
public:
    struct Active {
        const BuffData* row;
        long long endsAt;
        int value; // as clients are told; of a shield: what it can still take
    };

    /// In place of the one of its group, for the row's own time unless another is given. Null for an unknown id.
    Active* Add(long long now, int buffId, std::optional<long long> milliseconds = {});
    /// For that time and what is left of it.
    Active* Prolong(long long now, int buffId, long long milliseconds);
    void Remove(int buffId);
    void Clear() { active.clear(); }

    Active* Find(long long now, OptionType option);
    /// A stat with all that adds to it.
    int Raised(long long now, OptionType option, int stat) const;

    /// Tells of all that still run; null if none does.
    std::shared_ptr<ByteArray> Record(long long now, Combatant bearer) const;

private:
    std::vector<Active> active;
};
