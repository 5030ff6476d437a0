#include "engine/device/KeyFinger.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/PerRun.h"
#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "engine/device/Input.h"
#include "engine/device/OnScreenKeyboard.h"
#include "engine/draw/Camera.h"

#include <climits>
#include <map>

COMPONENT(KeyFinger);

namespace {

constexpr int Endless = INT_MAX;
struct KeyHold {
    int from = 0, until = -1; // the frames in which the key counts as held
};
PerRun<std::map<std::string, KeyHold>> holds;

} // namespace

// A key that is tapped between two frames still counts for one frame, and between two taps it is released for at least
// one.
void KeyFinger::Feed(const std::string& key, bool down) {
    if (down && OnScreenKeyboard::Visible()) return; // the key writes text
    KeyHold& hold = (*holds)[key];
    const int now = Clock::FrameCount();
    if (down && hold.until != Endless && hold.from <= now) hold.from = std::max(now, hold.until + 2);
    hold.until = down ? Endless : std::max(hold.from + 1, now - 1);
}

std::optional<Vector2> KeyFinger::Push() const {
    if (OnScreenKeyboard::Visible()) return std::nullopt;
    std::optional<Vector2> sum;
    for (const Key& key : keys) {
        const auto hold = holds->find(key.name);
        const bool isHeld = hold != holds->end() && hold->second.from <= Clock::FrameCount() &&
                            Clock::FrameCount() <= hold->second.until;
        if (isHeld) sum = sum.value_or(Vector2{}) + key.push;
    }
    return sum;
}

static bool IsCovered(const SceneObject& object, Vector2 point) {
    const auto own = object.Get<BoxCollider>()->DepthAt(point);
    return !own || std::ranges::any_of(BoxCollider::All(), [&](const BoxCollider* other) {
        const bool rival = other->Object().layer == object.layer && !other->Object().IsBelow(object);
        return rival && other->DepthAt(point).value_or(*own) < *own;
    });
}

void KeyFinger::OnFrame() {
    const auto push = Push();
    if (!push || !camera) return Lift();
    const Vector3 start = (rest ? *rest : Object()).Position();
    const Vector3 way = Object().Matrix().Direction({push->x, push->y, 0});
    if (!down) {
        if (IsCovered(Object(), start.XY())) return;
        down = camera->WorldToScreen(start);
        Input::Feed({-InstanceId(), Touch::Phase::Began, *down});
    }
    // The finger moves in the same frame in which it touches down: after a short tap on the key, there is no next
    // frame.
    if (const Vector2 to = camera->WorldToScreen(start + way); to != *down) {
        down = to;
        Input::Feed({-InstanceId(), Touch::Phase::Moved, to});
    }
}

void KeyFinger::Lift() {
    if (down) Input::Feed({-InstanceId(), Touch::Phase::Ended, *std::exchange(down, std::nullopt)});
}

void KeyFinger::Key::NameFields(Fields& f) {
    f("name", name);
    InPixels(f, "push", push);
}

void KeyFinger::NameFields(Fields& f) {
    f("keys", keys);
    f.Optional("rest", rest);
}
