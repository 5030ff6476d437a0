#pragma once
#include "engine/Ease.h"
#include "engine/Lerp.h"
#include "engine/Ref.h"

class Kit2dSprite;
class SceneObject;

/// What a tween does each further time round.
enum class LoopType : int {
    Restart,
    Yoyo,        // back and forth (a sequence restarts)
    Incremental, // on from where it ended (a sequence restarts)
};

/// A change over time, or a sequence of them. It runs from the next frame on, in game time, until it is done or its
/// owner is gone; this is only a handle, which may be dropped, and does nothing once the tween has ended.
///     Tweens::Fade(logo, 1, 0.3f).SetEase(Ease::InQuad).OnComplete(Bound(this, [this] { Next(); }));
///     Tweens::Sequence(this).Append(Tweens::Fade(text, 1, 0.5f)).AppendInterval(0.5f).SetLoops(Tween::Endless);
class Tween {
public:
    static constexpr int Endless = -1;

    Tween SetEase(Ease ease, float overshoot = DefaultOvershoot) const; // OutQuad if not said
    Tween SetDelay(float seconds) const;
    Tween SetLoops(int count, LoopType type = LoopType::Restart) const;
    Tween SetUnscaled() const; // runs in real time
    Tween OnComplete(std::function<void()> callback) const;

    // For sequences. A tween that is put into one must have its delay and loops by then, and ends with it.
    Tween Append(Tween next) const;
    Tween Join(Tween beside) const; // starts with the one appended last
    Tween Insert(float atSeconds, Tween other) const;
    Tween AppendInterval(float seconds) const;
    Tween AppendCallback(std::function<void()> callback) const;

    // The three ways to end it. An endless one ends where its first round does.
    void Kill() const;      // where it stands
    void JumpToEnd() const; // at its end values, without callbacks
    void Complete() const;  // at its end values, with the callbacks that are still to come

    bool IsActive() const;

    struct State;
    Tween() = default;
    explicit Tween(std::weak_ptr<State> state) : state(std::move(state)) {}

private:
    std::weak_ptr<State> state;
};

namespace Tweens {

Tween Sequence(Life owner);

/// Calls `begin` when it starts, then `apply` with the part of the way that is done.
Tween Progress(Life owner, float seconds, std::function<void(float)> apply, std::function<void()> begin = {});

/// Takes any number, vector or colour from what `get` gives at the start to `end`.
template <class T, class Get, class Set>
Tween To(Life owner, Get get, Set set, T end, float seconds) {
    const auto start = std::make_shared<T>();
    return Progress(owner, seconds, [=](float t) { set(LerpUnclamped(*start, end, t)); }, [=] { *start = get(); });
}

// These belong to what they change; for an absent one there is no tween. Places are local, in world units.
Tween Move(Ref<SceneObject> object, Vector3 end, float seconds);
Tween MoveX(Ref<SceneObject> object, float end, float seconds);
Tween MoveY(Ref<SceneObject> object, float end, float seconds);
Tween MoveBy(Ref<SceneObject> object, Vector3 way, float seconds); // adds to whatever else moves it
Tween RotateBy(Ref<SceneObject> object, Vector3 degrees, float seconds);
Tween Scale(Ref<SceneObject> object, Vector3 end, float seconds);
Tween Fade(Ref<Kit2dSprite> sprite, float alpha, float seconds);
Tween Tint(Ref<Kit2dSprite> sprite, Color end, float seconds);

void KillOf(Life owner);
void KillAll();
int Count(); // of those that run; a sequence is one

} // namespace Tweens
