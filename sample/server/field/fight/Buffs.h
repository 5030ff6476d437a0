#pragma once
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/skills/BuffData.h"
#include "sample/server/field/fight/DamageList.h"

#include <optional>

template <> inline constexpr auto rowKey<BuffData> = &BuffData::buff_id;

/// The buffs on a monster or character (`character.Of<Buffs>()`). They expire by the world's clock, without a message.
class Buffs {
public:
    struct Active {
        const BuffData* row;
        long long endsAt; // has no effect while an aura keeps the buff active
        int value;        // as sent to clients; for a shield: the damage it can still absorb
        bool isHeldUp = false;

        bool Runs(long long now) const { return isHeldUp || endsAt > now; }
        long long Left(long long now) const { return isHeldUp ? UntilSwitchedOff : endsAt - now; }
        void End(long long now) { endsAt = now, isHeldUp = false; }
    };
    static constexpr long long UntilSwitchedOff = 9'999'999'999; // milliseconds; the duration of an aura's buffs

    /// Replaces the buff of the same group. The new buff lasts for `milliseconds`, or else for the row's duration.
    /// Repeating a helpful buff never shortens it. Returns null for an unknown id.
    Active* Add(long long now, int buffId, std::optional<long long> milliseconds = {});
    /// Adds this time to what is left of the buff's duration.
    Active* Prolong(long long now, int buffId, long long milliseconds);
    /// Ends an aura's buff. If it was also given without the aura, it lasts for the rest of that time.
    void SwitchOff(int buffId);
    void Clear() { active.clear(); }

    Active* Find(long long now, OptionType option);
    /// The stat, increased by the active buffs.
    int Raised(long long now, OptionType option, int stat) const;

    /// The helpful buffs that only end with time, in the format of a join; null if there are none.
    std::shared_ptr<ByteArray> Lasting(long long now) const;
    /// All active buffs, in the format of messages; null if there are none.
    std::shared_ptr<ByteArray> Record(long long now, Combatant bearer) const;
    SAVED_FIELDS(active)

private:
    std::vector<Active> active;
};
