#pragma once
#include "engine/Signal.h"

#include <functional>
#include <memory>

enum class eMAPEVENTType : int;

/// Follows the auto play of the current hero, for trackers that mark the quest it is working on.
class OwnAutoPlay {
public:
    // onEnd is also called when the player logs out
    void Follow(std::function<void(eMAPEVENTType)> onArrival, std::function<void()> onEnd);
    void Leave();

private:
    std::unique_ptr<Handlers> ofRun, ofHero; // own the event handlers
};
