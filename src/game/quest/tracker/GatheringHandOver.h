#pragma once
#include "engine/Clock.h"
#include "engine/Ref.h"
#include "ground/data/tables/maps/MapEventTypes.h"

/// Auto play ends at a gathering point, but the gathering that begins there is still for the slot that led to it.
template <class Slot>
class GatheringHandOver {
public:
    void Arrived(eMAPEVENTType place, Ref<Slot> played) {
        if (place != eMAPEVENTType::GATHERING || !played) return;
        slot = played;
        arrivedAt = Clock::RealTime();
    }
    /// Whose gathering begins, if none is played already.
    Ref<Slot> Begin(Ref<Slot> played) {
        constexpr float gap = 0.6f; // it begins half a second after the arrival
        if (played || Clock::RealTime() - arrivedAt >= gap) slot = nullptr;
        return slot;
    }
    bool IsFor(Ref<Slot> played) const { return slot && slot == played; }
    void End() { slot = nullptr; }

private:
    Ref<Slot> slot;
    double arrivedAt = 0;
};
