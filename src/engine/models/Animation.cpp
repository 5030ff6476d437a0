/*
 * Plays clips in two stages. Advance moves the times and weights of the playing states, in the
 * fixed step or in the frame, and reports events last. OnLateFrame then calls Sample, which mixes
 * the playing states layer by layer into the shared `targets` and writes these to the bones.
 * Echoes are copies of states that only fade out, so that a state can restart or end without a
 * jump in the pose. States are bound to bones when they are first sampled.
 */
#include "engine/models/Animation.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/SceneObject.h"
#include "engine/models/ModelQueue.h"
#include "engine/models/ModelRenderer.h"

using Channel = AnimationClip::Channel;

COMPONENT(Animation);

void Animation::NameFields(Fields& f) {
    f("clips", clips);
    f("playAutomatically", playAutomatically);
    f("animatePhysics", animatePhysics);
    f("alwaysAnimate", alwaysAnimate);
}

void AnimationState::AddMixingTransform(Ref<SceneObject> bone) {
    if (!bone || std::ranges::count(mixing, bone)) return;
    mixing.push_back(bone);
    // Without targets, the next Sample binds the state again, now with this restriction.
    targets.clear();
}

void AnimationState::FadeTo(float target, float seconds) {
    // Only a start from standstill makes the state fresh. Otherwise, the event at the current time
    // would fire twice.
    if (!std::exchange(playing, true)) fresh = true;
    targetWeight = target;
    if (seconds > 0) {
        // From weight 0.2 to 1 in 0.4 seconds, the speed is 2 per second.
        fadeSpeed = std::fabs(target - weight) / seconds;
    } else {
        weight = target;
        // A fade to 0 without duration stops and rewinds at once. This is how Play ends the other
        // clips of a layer.
        if (weight <= 0) Stop();
    }
}

void AnimationState::Stop() {
    playing = false;
    weight = time = 0;
}

// Clips.

// Called on first use, not in OnWake, as other components may set up a model before it wakes.
void Animation::TakeOwnClips() {
    // The flag has to be set before the loop, as AddClip gets back here through RemoveClip and
    // State.
    if (std::exchange(tookOwnClips, true)) return;
    for (const auto& clip : clips) AddClip(clip);
}

Ref<AnimationState> Animation::AddClip(std::shared_ptr<AnimationClip> clip, std::string name) {
    if (!clip) return nullptr;
    if (name.empty()) name = clip->name;
    // This also takes the component's own clips first, so they can't replace the added one later.
    RemoveClip(name);
    // In a list, the other states keep their addresses when one is added or removed; Refs and
    // `active` point to them.
    AnimationState& state = states.emplace_back();
    state.name = std::move(name);
    state.wrapMode = clip->loops ? WrapMode::Loop : WrapMode::Once;
    state.clip = std::move(clip);
    return &state;
}

void Animation::RemoveClip(std::string_view name) {
    const AnimationState* gone = State(name).Get();
    states.remove_if([&](const AnimationState& each) { return &each == gone; });
}

Ref<AnimationState> Animation::State(std::string_view name) {
    TakeOwnClips();
    for (AnimationState& each : states)
        if (each.name == name) return &each;
    return nullptr;
}

std::vector<Ref<AnimationState>> Animation::States() {
    TakeOwnClips();
    std::vector<Ref<AnimationState>> all;
    for (AnimationState& each : states) all.push_back(&each);
    return all;
}

std::shared_ptr<AnimationClip> Animation::GetClip(std::string_view name) {
    const auto state = State(name);
    return state ? state->clip : nullptr;
}

// Starting and stopping.

void Animation::CrossFade(std::string_view name, float seconds) {
    const auto state = State(name);
    if (!state) return;
    // Echoes of the layer are included, so they fade within the same time as the new clip comes
    // in. Other layers go on unchanged.
    for (auto* list : {&states, &echoes})
        for (AnimationState& other : *list)
            if (other.playing && other.layer == state->layer && state != &other) other.FadeTo(0, seconds);
    state->FadeTo(1, seconds);
}

void Animation::CrossFadeAnew(std::string_view name, float seconds) {
    if (const auto state = State(name); state && state->playing) {
        // The echo carries on the old playback at its present weight, while the state itself
        // starts again from time and weight 0. It must be copied before Stop clears both.
        LeaveEcho(*state, seconds);
        state->Stop();
    }
    CrossFade(name, seconds);
}

void Animation::LeaveEcho(const AnimationState& state, float seconds) {
    AnimationState& echo = echoes.emplace_back(state);
    // With Once, the echo would stop at the clip's end in the middle of its fade. Now it holds the
    // last pose until its weight is 0.
    if (echo.wrapMode == WrapMode::Once) echo.wrapMode = WrapMode::ClampForever;
    echo.FadeTo(0, seconds);
}

void Animation::Blend(std::string_view name, float weight, float seconds) {
    if (const auto state = State(name)) state->FadeTo(weight, seconds);
}

void Animation::Stop(std::string_view name) {
    if (const auto state = State(name)) state->Stop();
}

void Animation::Stop() {
    // The bones keep their last pose, because Sample does nothing when no state is active.
    for (AnimationState& each : states) each.Stop();
    echoes.clear();
}

bool Animation::IsPlaying(std::string_view name) {
    const auto state = State(name);
    return state && state->playing;
}

// Echoes don't count, so a model that is only fading out an old clip isn't playing.
bool Animation::IsPlaying() const { return std::ranges::any_of(states, &AnimationState::playing); }

// Time.

void Animation::OnWake() { ModelQueue::AddFigure(Object()); }
void Animation::OnDestroy() { ModelQueue::RemoveFigure(Object()); }

void Animation::OnEnable() {
    if (!playAutomatically.empty() && !IsPlaying()) Play(playAutomatically);
}

void Animation::OnFixedStep() {
    if (animatePhysics) Advance(Clock::DeltaTime());
}

void Animation::OnFrame() {
    if (!animatePhysics) Advance(Clock::DeltaTime());
}

void Animation::Advance(float seconds) {
    std::vector<AnimationEvent> passed, unheard;
    // Echoes go first, so one that a state leaves below isn't advanced before the next step. Their
    // events are collected but dropped.
    for (AnimationState& each : echoes)
        if (each.playing) Advance(each, seconds, unheard);
    echoes.remove_if([](const AnimationState& each) { return !each.playing; });
    for (AnimationState& each : states)
        if (each.playing) Advance(each, seconds, passed);

    // Events come last, as their receivers may change anything.
    const Ref<Animation> self = this;
    // `passed` holds copies, so receivers may remove clips. One may also destroy this component,
    // hence the check of `self` before each event.
    for (const AnimationEvent& event : passed)
        if (self)
            for (const auto& each : Object().GetAll<Component>())
                if (auto* receiver = dynamic_cast<AnimationEventReceiver*>(each.Get()))
                    receiver->OnAnimationEvent(event);
}

void Animation::Advance(AnimationState& state, float seconds, std::vector<AnimationEvent>& passed) {
    const float fade = state.fadeSpeed * seconds;
    // Moves the weight towards its target without overshooting: from 0.95 with a fade of 0.1 and
    // target 1, it becomes 1.
    state.weight = std::clamp(state.targetWeight, state.weight - fade, state.weight + fade);
    if (state.targetWeight <= 0 && state.weight <= 0) return state.Stop();

    const float length = state.Length(), step = state.speed * seconds;
    // At speed 0 the clip stands still, but its weight has already been faded above.
    if (step == 0) return;
    const auto pass = [&](float from, float to, bool withStart) {
        const auto hear = [&](const AnimationEvent& event) {
            // An event exactly at `from` was already heard as the end of the previous step, so it
            // counts only after a start or a jump to the other end.
            if (event.time == from ? withStart : event.time >= std::min(from, to) && event.time <= std::max(from, to))
                passed.push_back(event);
        };
        // Backwards, the events are reported in the order in which they are passed.
        if (step > 0) std::ranges::for_each(state.clip->events, hear);
        else std::for_each(state.clip->events.rbegin(), state.clip->events.rend(), hear);
    };
    const float from = state.time, to = from + step, end = step > 0 ? length : 0;
    const bool reachesEnd = step > 0 ? to >= end : to <= end;
    state.time = reachesEnd ? end : to;
    pass(from, state.time, std::exchange(state.fresh, false));
    if (!reachesEnd) return;

    // `length - end` is the opposite end. With length 1, a step from 0.9 to 1.2 goes on at 0.2 and
    // hears 0 to 0.2; a step from 0.1 back to -0.2 goes on at 0.8 and hears 1 to 0.8. Modes other
    // than Loop and Once leave the time at the end, and the state keeps playing there.
    if (state.wrapMode == WrapMode::Loop && length > 0) {
        state.time = length - end + std::fmod(to - end, length);
        pass(length - end, state.time, true);
    } else if (state.wrapMode == WrapMode::Once) {
        const auto below = [&](const AnimationState& each) { return each.playing && each.layer < state.layer; };
        // the clip fades out, to avoid a sudden change to the pose of the lower layers
        if (std::ranges::any_of(states, below)) LeaveEcho(state, 0.1f);
        else Sample(); // the clip's last pose stays
        // Must come last: Sample skips stopped states, and an echo copied after Stop would have no
        // weight to fade from.
        state.Stop();
    }
}

// Poses.

void Animation::OnLateFrame() {
    const auto seen = [](const Ref<ModelRenderer>& each) { return each && each->IsVisible(); };
    // The first pose is applied even if nobody sees the model. `renderers` is filled by Bind, so
    // before that, visibility can't be judged.
    if (alwaysAnimate || !posed || renderers.empty() || std::ranges::any_of(renderers, seen)) Sample();
}

void Animation::Bind(AnimationState& state) {
    renderers = Object().GetAllInChildren<ModelRenderer>(true);
    const std::vector<SceneObject*> tree = Object().Tree(true);
    for (const AnimationClip::Track& track : state.clip->tracks) {
        const auto found = std::ranges::find(tree, track.bone, &SceneObject::name);
        SceneObject* bone = found != tree.end() ? *found : nullptr;
        const auto holds = [&](const Ref<SceneObject>& top) { return top && bone->IsBelow(*top); };
        if (!bone || (!state.mixing.empty() && std::ranges::none_of(state.mixing, holds))) {
            // Keeps `targets` parallel to the clip's tracks, as MixLayer and AddOnTop use one
            // index for both.
            state.targets.push_back(-1);
            continue;
        }
        const auto known = std::ranges::find_if(
            targets, [&](const Target& each) { return each.channel == track.channel && each.bone == bone; });
        // For a new target this is the current size, which becomes its index through the push_back
        // below. Tracks for the same bone and channel share a target, also across clips, so that
        // their weights can be added up.
        state.targets.push_back(static_cast<int>(known - targets.begin()));
        if (known != targets.end()) continue;
        const Quaternion q = bone->LocalRotation();
        const Vector3 v = track.channel == Channel::Position ? bone->LocalPosition() : bone->LocalScale();
        using Value = AnimationClip::Value;
        // The bone's present value becomes its rest value, which fills whatever weight the clips
        // leave free.
        targets.push_back({bone, track.channel,
                           track.channel == Channel::Rotation ? Value{q.x, q.y, q.z, q.w} : Value{v.x, v.y, v.z}});
    }
}

void Animation::Sample() {
    active.clear();
    for (auto* list : {&states, &echoes})
        for (AnimationState& each : *list)
            if (each.playing && each.weight > 0) active.push_back(&each);
    if (active.empty()) return;
    posed = true;
    for (AnimationState* each : active)
        if (each->targets.empty()) Bind(*each);
    // Higher layers go first, as each takes its part of `left` before the next. Sorting also makes
    // a layer's states neighbours, which the loop below relies on.
    std::ranges::sort(active, std::greater(), &AnimationState::layer);

    for (Target& each : targets) {
        each.sum = {};
        each.left = 1;
        each.layerWeight = 0;
    }
    for (auto first = active.begin(); first != active.end();) {
        const auto end = std::find_if(first, active.end(), [&](auto* each) { return each->layer != (*first)->layer; });
        MixLayer({first, end});
        first = end;
    }
    // Targets of clips that no longer play are applied too, which brings their bones back to rest
    // while anything else plays. It also resets bones that additive clips move, so their additions
    // don't pile up from frame to frame.
    for (Target& each : targets) each.Apply();
    for (const AnimationState* each : active)
        if (each->blendMode == AnimationBlendMode::Additive) AddOnTop(*each);
}

// The clips of a layer share the weight that the higher layers have left.
void Animation::MixLayer(std::span<AnimationState* const> layer) {
    const auto isAdded = [](const AnimationState* state) { return state->blendMode == AnimationBlendMode::Additive; };
    // The sum has to be complete before any share is computed, hence two passes.
    for (const AnimationState* state : layer)
        for (const int index : state->targets)
            if (index >= 0 && !isAdded(state)) targets[static_cast<size_t>(index)].layerWeight += state->weight;
    for (const AnimationState* state : layer)
        for (size_t i = 0; i < state->targets.size(); i++) {
            if (state->targets[i] < 0 || isAdded(state)) continue;
            Target& target = targets[static_cast<size_t>(state->targets[i])];
            // Weights are scaled down only if they exceed 1 together: 0.5 and 1 become 1/3 and 2/3
            // and leave nothing, while a single 0.4 stays 0.4 and leaves 0.6 to lower layers.
            const float share = target.left * state->weight / std::max(target.layerWeight, 1.f);
            if (share > 0) AddShare(target.sum, state->clip->tracks[i].At(state->time), share, target.channel);
        }
    for (Target& each : targets) each.left *= 1 - std::min(std::exchange(each.layerWeight, 0.f), 1.f);
}

static Quaternion RotationOf(const AnimationClip::Value& value) {
    const auto [x, y, z, w] = value;
    // A weighted sum of quaternions generally isn't of length 1, as a rotation must be.
    const float size = std::sqrt(x * x + y * y + z * z + w * w);
    return size > 0 ? Quaternion{x / size, y / size, z / size, w / size} : Quaternion{};
}

void Animation::AddOnTop(const AnimationState& state) {
    for (size_t i = 0; i < state.targets.size(); i++) {
        const Ref<SceneObject> bone =
            state.targets[i] < 0 ? nullptr : targets[static_cast<size_t>(state.targets[i])].bone;
        if (!bone) continue;
        const AnimationClip::Track& track = state.clip->tracks[i];
        // The movement is measured from time 0 of the clip, not from where it began to play.
        const auto first = track.At(0), now = track.At(state.time);
        const auto moved = [&](size_t axis) { return (now[axis] - first[axis]) * state.weight; };
        if (track.channel == Channel::Position)
            bone->SetLocalPosition(bone->LocalPosition() + Vector3{moved(0), moved(1), moved(2)});
        else if (track.channel == Channel::Scale)
            bone->SetLocalScale(bone->LocalScale() + Vector3{moved(0), moved(1), moved(2)});
        else {
            const Quaternion turn = RotationOf(first).Inverse() * RotationOf(now);
            // Mixes no rotation with the turn by weight: half of a 90 degree turn becomes 45
            // degrees after RotationOf.
            AnimationClip::Value part{0, 0, 0, 1 - state.weight};
            AddShare(part, {turn.x, turn.y, turn.z, turn.w}, state.weight, Channel::Rotation);
            bone->SetLocalRotation(bone->LocalRotation() * RotationOf(part));
        }
    }
}

void Animation::Target::Apply() {
    if (!bone) return;
    if (left > 0) AddShare(sum, rest, left, channel);
    const auto [x, y, z, w] = sum;
    if (channel == Channel::Position) bone->SetLocalPosition({x, y, z});
    else if (channel == Channel::Scale) bone->SetLocalScale({x, y, z});
    else if (sum != AnimationClip::Value{}) bone->SetLocalRotation(RotationOf(sum));
}
