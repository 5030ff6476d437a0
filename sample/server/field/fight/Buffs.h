#pragma once
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/skills/BuffData.h"
#include "sample/server/field/fight/DamageList.h"

#include <optional>

template <> inline constexpr auto rowKey<BuffData> = &BuffData::buff_id;

/// The buffs on a monster or character (`character.Of<Buffs>()`). They end by the world's clock, without a message.
class Buffs {
public:
    struct Active {
        const BuffData* row;
        long long endsAt; // by itself; an aura may hold it up for longer
        int value;        // as clients are told; of a shield: what it can still take
        bool isHeldUp = false;

        bool Runs(long long now) const { return isHeldUp || endsAt > now; }
        long long Left(long long now) const { return isHeldUp ? UntilSwitchedOff : endsAt - now; }
        void End(long long now) { endsAt = now, isHeldUp = false; }
    };
    static constexpr long long UntilSwitchedOff = 9'999'999'999; // milliseconds, as an aura gives it

    /// In place of the one of its group, for the row's own time unless another is given; but what helps never ends
    /// sooner for being given again. Null for an unknown id.
    Active* Add(long long now, int buffId, std::optional<long long> milliseconds = {});
    /// For that time and what is left of it.
    Active* Prolong(long long now, int buffId, long long milliseconds);
    /// An aura's: it lasts as long as it would have without the aura.
    void SwitchOff(int buffId);
    void Clear() { active.clear(); }

    Active* Find(long long now, OptionType option);
    /// A stat with all that adds to it.
    int Raised(long long now, OptionType option, int stat) const;

    /// Those that help and end by nothing but time, as a join tells of them; null if there are none.
    std::shared_ptr<ByteArray> Lasting(long long now) const;
    /// Tells of all that still run; null if none does.
    std::shared_ptr<ByteArray> Record(long long now, Combatant bearer) const;
    LASTS(active)

private:
    std::vector<Active> active;
};
