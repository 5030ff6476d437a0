#pragma once
#include "engine/Ease.h"
#include "engine/Lerp.h"
#include "engine/Ref.h"

class Kit2dSprite;
class SceneObject;

/// What a tween does in each further loop.
enum class LoopType : int {
    Restart,
    Yoyo,        // back and forth (a sequence restarts)
    Incremental, // continues from its end value (a sequence restarts)
};

/// An animation of one value, or a sequence of animations. It starts in the next frame and runs in game time, until it
/// is done or its owner is destroyed. This is only a handle: you can drop it, and it does nothing once the tween has
/// ended.
///     Tweens::Fade(logo, 1, 0.3f).SetEase(Ease::InQuad).OnComplete(Bound(this, [this] { Next(); }));
///     Tweens::Sequence(this).Append(Tweens::Fade(text, 1, 0.5f)).AppendInterval(0.5f).SetLoops(Tween::Endless);
class Tween {
public:
    static constexpr int Endless = -1;

    Tween SetEase(Ease ease, float overshoot = DefaultOvershoot) const; // default: OutQuad
    Tween SetDelay(float seconds) const;
    Tween SetLoops(int count, LoopType type = LoopType::Restart) const;
    Tween SetUnscaled() const; // runs in real time
    Tween OnComplete(std::function<void()> callback) const;

    // For sequences. Set a tween's delay and loops before you add it. It ends with the sequence.
    Tween Append(Tween next) const;
    Tween Join(Tween beside) const; // starts together with the last appended tween
    Tween Insert(float atSeconds, Tween other) const;
    Tween AppendInterval(float seconds) const;
    Tween AppendCallback(std::function<void()> callback) const;

    // Three ways to end it. An endless tween gets the values it has at the end of a loop.
    void Kill() const;      // keeps the current values
    void JumpToEnd() const; // sets the end values, without callbacks
    void Complete() const;  // sets the end values and runs the remaining callbacks

    bool IsActive() const;

    struct State;
    Tween() = default;
    explicit Tween(std::weak_ptr<State> state) : state(std::move(state)) {}

private:
    std::weak_ptr<State> state;
};

namespace Tweens {

Tween Sequence(Life owner);

/// Calls `begin` when the tween starts, and then `apply` each frame with the progress.
Tween Progress(Life owner, float seconds, std::function<void(float)> apply, std::function<void()> begin = {});

/// Animates a number, vector or colour from what `get` returns at the start to `end`.
template <class T, class Get, class Set>
Tween To(Life owner, Get get, Set set, T end, float seconds) {
    const auto start = std::make_shared<T>();
    return Progress(owner, seconds, [=](float t) { set(LerpUnclamped(*start, end, t)); }, [=] { *start = get(); });
}

// The object that these tweens change is also their owner; if it is null, nothing happens. Positions are local, in
// world units.
Tween Move(Ref<SceneObject> object, Vector3 end, float seconds);
Tween MoveX(Ref<SceneObject> object, float end, float seconds);
Tween MoveY(Ref<SceneObject> object, float end, float seconds);
Tween MoveBy(Ref<SceneObject> object, Vector3 way, float seconds); // can be combined with other movements
Tween RotateBy(Ref<SceneObject> object, Vector3 degrees, float seconds);
Tween Scale(Ref<SceneObject> object, Vector3 end, float seconds);
Tween Fade(Ref<Kit2dSprite> sprite, float alpha, float seconds);
Tween Tint(Ref<Kit2dSprite> sprite, Color end, float seconds);

void KillOf(Life owner);
void KillAll();
int Count(); // running tweens; a sequence counts as one

} // namespace Tweens
