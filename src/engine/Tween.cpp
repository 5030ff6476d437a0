/*
 * Runs tweens: time goes in once a frame, and values and callbacks come out. Start stores each new
 * State in `runningTweens`, which owns it, while Tween handles hold only weak pointers and do
 * nothing once it is gone. TweenRunner advances the time of each tween in that list that is not
 * nested and calls Seek, which applies the value, passes the time on to children and finally calls
 * `onComplete`. Insert turns a tween into a child: its sequence then owns and drives it, and the
 * runner drops it from the list. Ending a tween only sets a flag; the runner removes it at the end
 * of a pass.
 */
#include "engine/Tween.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/PerRun.h"
#include "engine/SceneObject.h"
#include "engine/sprites/Kit2dSprite.h"

struct Tween::State {
    struct Child {
        // Seconds from the start of a round of the sequence, not counting the sequence's own
        // delay.
        double start;
        std::shared_ptr<State> tween;
    };
    Life owner;
    double seconds = 0, delay = 0;
    std::function<void(float)> apply; // empty in a sequence
    std::function<void()> begin, onComplete;
    std::vector<Child> children; // sorted by start
    // Where Join places its tween: the start of what was appended last.
    double lastAppended = 0;
    Ease ease = Ease::OutQuad;
    float overshoot = DefaultOvershoot;
    // Either Endless or at least 1; SetLoops and Insert keep to this.
    int loops = 1;
    LoopType loopType = LoopType::Restart;
    bool unscaled = false, nested = false, killed = false, done = false;
    // Time since the start, including the delay. Only the runner advances it; children get their
    // time from the sequence.
    double time = 0;
    // Rounds of a sequence that have been played to the end and rewound. It stays 0 in a tween
    // with `apply`.
    int64_t round = 0;

    bool Ended() const { return killed || done || owner.Ended(); }
    // An endless tween counts as one round.
    double Length() const { return delay + seconds * std::max(loops, 1); }
    void Seek(double to, bool callbacks, const State& top);
    void SeekChildren(double to, bool callbacks, const State& top);
    void Rewind();
    void Finish(bool callbacks);
};
using State = Tween::State;

// The sum of many frame times can be slightly less than the exact number.
constexpr double nearlyNoTime = 1e-6;

// `to` is the time since this tween's start, including its delay. `top` is the outermost tween of
// the call: once a callback ends it, the whole tree stops.
void State::Seek(double to, bool callbacks, const State& top) {
    to -= delay;
    if (Ended() || to < -nearlyNoTime) return;
    // Emptied before the call, so it runs just once. Rewind does not bring it back, so further
    // loops keep the start value that was read in the first.
    if (begin) std::exchange(begin, nullptr)();
    // A tween without length is at its end at once, which also keeps the divisions below from
    // dividing by zero.
    const bool last = seconds <= 0 || (loops != Endless && to >= seconds * loops - nearlyNoTime);
    // With 2 seconds and 3 loops, 5 gives round 2 and 1 second in it. At 6 the division would give
    // round 3, so the last round is set to 2 and its time to the full 2 seconds.
    const int64_t nowRound = last ? std::max(loops, 1) - 1 : static_cast<int64_t>(to / seconds);
    const double inRound = last ? seconds : to - static_cast<double>(nowRound) * seconds;

    if (apply) {
        const float t = last ? 1 : static_cast<float>(inRound / seconds);
        // Odd rounds run backwards, so a Yoyo with 2 loops ends by passing 0 to Eased.
        const bool back = loopType == LoopType::Yoyo && nowRound % 2;
        const float before = loopType == LoopType::Incremental ? static_cast<float>(nowRound) : 0;
        apply(before + Eased(ease, back ? 1 - t : t, overshoot));
    }
    // A long frame can skip whole rounds of a sequence. Each is played to its end first, so that
    // its callbacks are not lost, and then rewound for the next.
    for (; !apply && round < nowRound && !top.Ended(); round++) {
        SeekChildren(seconds, callbacks, top);
        for (const Child& each : children) each.tween->Rewind();
    }
    SeekChildren(inRound, callbacks, top);

    if (!last || top.Ended()) return;
    // Set before the callback, which thus sees an ended tween and cannot start this step again
    // through Complete.
    done = true;
    // a copy, as the callback may set another one
    if (const auto callback = onComplete; callbacks && callback) callback();
}

void State::SeekChildren(double to, bool callbacks, const State& top) {
    // A callback may end the sequence or add tweens to it.
    for (size_t i = 0; i < children.size() && !top.Ended(); i++)
        children[i].tween->Seek(to - children[i].start, callbacks, top);
}

// Leaves `killed` alone, so a killed child stays out of the following rounds.
void State::Rewind() {
    done = false;
    round = 0;
    for (const Child& each : children) each.tween->Rewind();
}

void State::Finish(bool callbacks) {
    // An endless tween needs an end to jump to. A sequence stops after its current round: if 3 are
    // finished, `loops` becomes 4.
    if (loops == Endless) loops = apply ? 1 : static_cast<int>(round) + 1;
    Seek(Length(), callbacks, *this);
}

namespace {

PerRun<std::vector<std::shared_ptr<State>>> runningTweens;

/// Updates all tweens once a frame.
struct TweenRunner : Component {
    void OnFrame() override {
        // The count is taken first, so tweens started by a callback wait for the next frame. An
        // index is used because adding them can move the list's elements; the State itself stays
        // in place.
        for (size_t i = 0, count = runningTweens->size(); i < count; i++) {
            State& tween = *(*runningTweens)[i];
            if (tween.nested) continue;
            tween.time += tween.unscaled ? Clock::UnscaledDeltaTime() : Clock::DeltaTime();
            try {
                tween.Seek(tween.time, true, tween);
            } catch (...) {
                // Only the tween that threw ends; the others still get their frame.
                tween.killed = true;
                PlatformLog::CurrentException("tween");
            }
        }
        // Nested tweens live on in the `children` of their sequence. For ended ones this usually
        // drops the last owner, and their handles expire.
        std::erase_if(*runningTweens, [](const auto& each) { return each->nested || each->Ended(); });
    }
};
PerRun<Ref<SceneObject>> tweenRunner;

Tween Start(State state) {
    if (!*tweenRunner) {
        *tweenRunner = SceneObject::Create("Tweens");
        (*tweenRunner)->KeepAcrossScenes();
        (*tweenRunner)->Add<TweenRunner>();
    }
    return Tween(runningTweens->emplace_back(std::make_shared<State>(std::move(state))));
}

} // namespace

// The handle, Tween.

Tween Tween::SetEase(Ease ease, float overshoot) const {
    if (const auto self = state.lock()) {
        self->ease = ease;
        self->overshoot = overshoot;
    }
    return *this;
}

Tween Tween::SetDelay(float seconds) const {
    if (const auto self = state.lock()) self->delay = seconds;
    return *this;
}

Tween Tween::SetLoops(int count, LoopType type) const {
    if (const auto self = state.lock()) {
        // Any negative count means endless, and 0 becomes 1.
        self->loops = count < 0 ? Endless : std::max(count, 1);
        self->loopType = type;
    }
    return *this;
}

Tween Tween::SetUnscaled() const {
    if (const auto self = state.lock()) self->unscaled = true;
    return *this;
}

Tween Tween::OnComplete(std::function<void()> callback) const {
    if (const auto self = state.lock()) self->onComplete = std::move(callback);
    return *this;
}

Tween Tween::Insert(float atSeconds, Tween other) const {
    const auto self = state.lock(), child = other.state.lock();
    // A tween can be in one sequence only, and not in itself.
    if (!self || !child || child == self || child->nested) return *this;
    child->nested = true;
    // An endless child would never finish its part, so it plays one round.
    child->loops = std::max(child->loops, 1);
    // Behind children with the same start, so these run in the order in which they were added.
    self->children.insert(std::ranges::upper_bound(self->children, atSeconds, {}, &State::Child::start),
                          {atSeconds, child});
    // The child's length is read now; a delay or loop count set later does not extend the
    // sequence.
    self->seconds = std::max(self->seconds, atSeconds + child->Length());
    return *this;
}

Tween Tween::Append(Tween next) const {
    // The present end becomes the start of the new tween. After appending 1 and then 2 seconds,
    // `lastAppended` is 1 and `seconds` 3, so a Join starts at 1.
    if (const auto self = state.lock()) self->lastAppended = self->seconds;
    return Join(next);
}

Tween Tween::Join(Tween beside) const {
    const auto self = state.lock();
    return self ? Insert(static_cast<float>(self->lastAppended), beside) : *this;
}

Tween Tween::AppendInterval(float seconds) const {
    // The interval counts as the last appended part: a Join after it starts together with the
    // interval.
    if (const auto self = state.lock()) self->lastAppended = std::exchange(self->seconds, self->seconds + seconds);
    return *this;
}

Tween Tween::AppendCallback(std::function<void()> callback) const {
    // The callback is the end of an empty sequence, which has no length, so it runs in every
    // round. Without the check, that sequence would run on its own if this handle had expired.
    return IsActive() ? Append(Tweens::Sequence({}).OnComplete(std::move(callback))) : *this;
}

void Tween::Kill() const {
    if (const auto self = state.lock()) self->killed = true;
}

void Tween::JumpToEnd() const {
    // Holds back `onComplete` only. `begin` still runs if it has not yet, as `apply` may need the
    // start value it reads.
    if (const auto self = state.lock()) self->Finish(false);
}

void Tween::Complete() const {
    if (const auto self = state.lock()) self->Finish(true);
}

bool Tween::IsActive() const {
    const auto self = state.lock();
    return self && !self->Ended();
}

namespace Tweens {

// Has no length until something is added. If it is still empty in the runner's next pass, it ends
// there.
Tween Sequence(Life owner) { return Start({.owner = owner}); }

Tween Progress(Life owner, float seconds, std::function<void(float)> apply, std::function<void()> begin) {
    return Start(
        {.owner = owner, .seconds = std::max(0.f, seconds), .apply = std::move(apply), .begin = std::move(begin)});
}

Tween Move(Ref<SceneObject> object, Vector3 end, float seconds) {
    // An empty handle accepts all further calls and ignores them.
    if (!object) return {};
    return To(object.Life(), [=] { return object->LocalPosition(); },
              [=](Vector3 place) { object->SetLocalPosition(place); }, end, seconds);
}

static Tween MoveAlong(float Vector3::*axis, Ref<SceneObject> object, float end, float seconds) {
    if (!object) return {};
    const auto set = [=](float value) {
        // Reads the whole position each time and changes one axis, so MoveX and MoveY can run side
        // by side.
        Vector3 place = object->LocalPosition();
        place.*axis = value;
        object->SetLocalPosition(place);
    };
    return To(object.Life(), [=] { return object->LocalPosition().*axis; }, set, end, seconds);
}
Tween MoveX(Ref<SceneObject> object, float end, float seconds) { return MoveAlong(&Vector3::x, object, end, seconds); }
Tween MoveY(Ref<SceneObject> object, float end, float seconds) { return MoveAlong(&Vector3::y, object, end, seconds); }

Tween MoveBy(Ref<SceneObject> object, Vector3 way, float seconds) {
    if (!object) return {};
    return Progress(object.Life(), seconds, [=, done = 0.f](float t) mutable {
        // Adds only the progress made since the last call, which `done` remembers: from 0.25 to
        // 0.6, a way of 10 adds 3.5. When a loop restarts, the difference is negative and takes
        // the object back.
        object->SetLocalPosition(object->LocalPosition() + way * (t - std::exchange(done, t)));
    });
}

Tween RotateBy(Ref<SceneObject> object, Vector3 degrees, float seconds) {
    if (!object) return {};
    // Shared, because `begin` writes the rotation and `turn` reads it, each from its own copy of
    // the pointer.
    const auto start = std::make_shared<Quaternion>();
    const auto turn = [=](float t) {
        // Scales the angles instead of blending two rotations, so 720 degrees really are two full
        // turns.
        object->SetLocalRotation(*start * Quaternion::Euler(degrees.x * t, degrees.y * t, degrees.z * t));
    };
    return Progress(object.Life(), seconds, turn, [=] { *start = object->LocalRotation(); });
}

Tween Scale(Ref<SceneObject> object, Vector3 end, float seconds) {
    if (!object) return {};
    return To(object.Life(), [=] { return object->LocalScale(); }, [=](Vector3 scale) { object->SetLocalScale(scale); },
              end, seconds);
}

Tween Fade(Ref<Kit2dSprite> sprite, float alpha, float seconds) {
    if (!sprite) return {};
    return To(sprite.Life(), [=] { return sprite->Color().a; }, [=](float a) { sprite->SetAlpha(a); }, alpha, seconds);
}

Tween Tint(Ref<Kit2dSprite> sprite, Color end, float seconds) {
    if (!sprite) return {};
    return To(
        sprite.Life(), [=] { return sprite->Color(); }, [=](Color tint) { sprite->SetColor(tint); }, end, seconds);
}

void KillOf(Life owner) {
    // Only sets flags and leaves the list as it is, so a callback can call this while the runner
    // is walking through it.
    for (const auto& each : *runningTweens)
        if (each->owner == owner) each->killed = true;
}

void KillAll() {
    for (const auto& each : *runningTweens) each->killed = true;
}

int Count() {
    // A tween just added to a sequence is still in the list until the runner's next clean-up, so
    // it has to be left out here.
    return static_cast<int>(
        std::ranges::count_if(*runningTweens, [](auto& each) { return !each->nested && !each->Ended(); }));
}

} // namespace Tweens
