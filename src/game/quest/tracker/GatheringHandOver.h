#pragma once
#include "engine/Clock.h"
#include "engine/Ref.h"
#include "ground/data/tables/maps/MapEventTypes.h"

/// Remembers which slot started auto play. Auto play ends when it arrives at a gathering point, but the gathering that
/// follows still belongs to that slot.
template <class Slot>
class GatheringHandOver {
public:
    void Arrived(eMAPEVENTType place, Ref<Slot> played) {
        if (place != eMAPEVENTType::GATHERING || !played) return;
        slot = played;
        arrivedAt = Clock::RealTime();
    }
    /// Returns the slot for which gathering starts, unless auto play is already working on one.
    Ref<Slot> Begin(Ref<Slot> played) {
        constexpr float gap = 0.6f; // gathering starts half a second after arrival
        if (played || Clock::RealTime() - arrivedAt >= gap) slot = nullptr;
        return slot;
    }
    bool IsFor(Ref<Slot> played) const { return slot && slot == played; }
    void End() { slot = nullptr; }

private:
    Ref<Slot> slot;
    double arrivedAt = 0;
};
