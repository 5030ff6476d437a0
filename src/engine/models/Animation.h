#pragma once
#include "engine/Component.h"
#include "engine/WrapMode.h"
#include "engine/models/AnimationClip.h"

#include <list>

class ModelRenderer;

/// A component next to an Animation that derives from this receives the events of its clips.
class AnimationEventReceiver {
public:
    virtual void OnAnimationEvent(const AnimationEvent& event) = 0;

protected:
    ~AnimationEventReceiver() = default;
};

/// How a clip is combined with others. Blend: the clip takes its share of the pose. Additive: its movement since its
/// start is added to the other clips' pose.
enum class AnimationBlendMode : int { Blend, Additive };
constexpr std::string_view EnumName(AnimationBlendMode mode) {
    return mode == AnimationBlendMode::Blend ? "Blend" : mode == AnimationBlendMode::Additive ? "Additive" : "";
}

/// The state of one clip on one model.
class AnimationState : public Mortal {
public:
    std::string name;
    std::shared_ptr<AnimationClip> clip;
    int layer = 0;
    WrapMode wrapMode = WrapMode::Once;
    AnimationBlendMode blendMode = AnimationBlendMode::Blend;
    float speed = 1; // negative: backwards
    float time = 0;  // position in the clip, in seconds

    float Length() const { return clip->length; }
    bool IsPlaying() const { return playing; }
    /// From now on the clip moves only the bones that were added this way, and those below them.
    void AddMixingTransform(Ref<SceneObject> bone);

private:
    friend class Animation;
    void FadeTo(float target, float seconds);
    void Stop();

    bool playing = false, fresh = false; // fresh: an event at exactly the current time still has to fire
    float weight = 0, targetWeight = 0, fadeSpeed = 0;
    std::vector<Ref<SceneObject>> mixing;
    // the index of each track's target, -1 if the track moves nothing; empty before the first use
    std::vector<int> targets;
};

/// Plays clips by name on the bones below its object. A clip replaces the others of its layer, and covers lower layers
/// while it plays. Unknown names are ignored.
class Animation : public Component {
public:
    std::vector<std::shared_ptr<AnimationClip>> clips; // set by the template
    std::string playAutomatically;                     // starts when the component is enabled, if no clip is playing
    bool animatePhysics = false;                       // advances in the fixed steps of the physics clock
    bool alwaysAnimate = false; // false: the bones rest while no camera sees the model; time and events go on

    /// Adds a clip under its own name, or under `name`. Replaces any clip with that name.
    Ref<AnimationState> AddClip(std::shared_ptr<AnimationClip> clip, std::string name = {});
    void RemoveClip(std::string_view name);
    Ref<AnimationState> State(std::string_view name);
    std::vector<Ref<AnimationState>> States(); // in the order in which they were added
    std::shared_ptr<AnimationClip> GetClip(std::string_view name);

    /// Starts a clip. One that is already playing isn't restarted.
    void Play(std::string_view name) { CrossFade(name, 0); }
    void CrossFade(std::string_view name, float seconds = 0.3f);
    /// Restarts a clip, even if it is playing, and fades from the old pose.
    void CrossFadeAnew(std::string_view name, float seconds = 0.3f);
    /// Fades a clip to a weight, without changing the others.
    void Blend(std::string_view name, float weight = 1, float seconds = 0.3f);
    void Stop(std::string_view name); // also rewinds the clip
    void Stop();
    bool IsPlaying(std::string_view name);
    bool IsPlaying() const;

    /// Applies the current pose to the bones immediately.
    void Sample();

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnEnable() override;
    void OnDestroy() override;
    void OnFixedStep() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    struct Target { // the position, rotation or scale of one bone
        Ref<SceneObject> bone;
        AnimationClip::Channel channel;
        AnimationClip::Value rest, sum;
        float left, layerWeight; // the weight that higher layers have left, and the sum of this layer's weights
        void Apply();
    };
    void TakeOwnClips();
    void Advance(float seconds);
    void Advance(AnimationState& state, float seconds, std::vector<AnimationEvent>& passed);
    void LeaveEcho(const AnimationState& state, float seconds);
    void Bind(AnimationState& state);
    void MixLayer(std::span<AnimationState* const> layer);
    void AddOnTop(const AnimationState& state);

    std::list<AnimationState> states;
    std::list<AnimationState> echoes; // clips that ended or were restarted, fading out without events
    std::vector<AnimationState*> active;
    std::vector<Target> targets;
    std::vector<Ref<ModelRenderer>> renderers;
    bool tookOwnClips = false, posed = false;
};
