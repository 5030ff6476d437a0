#include "engine/device/Input.h"

#include "engine/PerRun.h"
#include "engine/draw/Screen.h"

#include <set>

namespace {
PerRun<std::vector<Touch>> touches, waiting;
PerRun<std::set<Input::Key>> keysWaiting, keysDown;
PerRun<Input::Wheel> wheelWaiting, wheel;

bool Over(Touch::Phase phase) { return phase == Touch::Phase::Ended || phase == Touch::Phase::Canceled; }

} // namespace

void Input::BeginFrame() {
    using enum Touch::Phase;
    std::erase_if(*touches, [](const Touch& each) { return Over(each.phase); });
    for (Touch& each : *touches) each.phase = Stationary;
    const std::vector<Touch> before = *touches;
    // a tapping finger may move this far
    const float tremble = static_cast<float>(std::min(Screen::Width(), Screen::Height())) / 60;
    const auto hasSwept = [&](const Touch& now) {
        const Vector2 from = std::ranges::find(before, now.id, &Touch::id)->position;
        return now.phase == Moved && (now.position - from).Length() > tremble;
    };

    std::vector<int> held; // fingers whose further events wait for the next frame
    std::erase_if(*waiting, [&](const Touch& next) {
        if (std::ranges::find(held, next.id) != held.end()) return false;
        const auto known = std::ranges::find(*touches, next.id, &Touch::id);
        if (known == touches->end()) {
            if (next.phase == Began) touches->push_back(next);
        // the game must see the earlier event for a frame first
        } else if (known->phase == Began || (Over(next.phase) && hasSwept(*known))) {
            held.push_back(next.id);
            return false;
        } else {
            known->position = next.position;
            known->phase = next.phase;
            if (Over(next.phase)) held.push_back(next.id);
        }
        return true;
    });
    *keysDown = std::exchange(*keysWaiting, {});
    *wheel = std::exchange(*wheelWaiting, {});
}

const std::vector<Touch>& Input::Touches() { return *touches; }
Input::Wheel Input::WheelTurn() { return *wheel; }
void Input::Feed(const Wheel& turn) { *wheelWaiting = {wheelWaiting->notches + turn.notches, turn.position}; }
bool Input::KeyDown(Key key) { return keysDown->contains(key); }

void Input::Feed(const Touch& touch) { waiting->push_back(touch); }

void Input::Feed(Key key) { keysWaiting->insert({key, Key::Any}); }

void Input::CancelTouches() {
    std::vector<Touch> all = *touches;
    all.insert(all.end(), waiting->begin(), waiting->end());
    for (const Touch& each : all) Feed({each.id, Touch::Phase::Canceled, each.position});
}
