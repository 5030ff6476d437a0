#pragma once
#include "engine/Signal.h"

#include <functional>
#include <memory>

enum class eMAPEVENTType : int;

/// For a tracker that marks what auto play works on: hears of the own hero's, whoever that is at the time.
class OwnAutoPlay {
public:
    void Follow(std::function<void(eMAPEVENTType)> onArrival, std::function<void()> onEnd); // also when the hero goes
    void Leave();

private:
    std::unique_ptr<Handlers> ofRun, ofHero; // subscriptions end with these
};
