#pragma once
#include "engine/Component.h"
#include "engine/WrapMode.h"
#include "engine/models/AnimationClip.h"

#include <list>

class ModelRenderer;

/// A component beside an Animation that derives from this hears of the events of its clips.
class AnimationEventReceiver {
public:
    virtual void OnAnimationEvent(const AnimationEvent& event) = 0;

protected:
    ~AnimationEventReceiver() = default;
};

/// Whether a clip takes its share of a pose, or adds what it moves since its start to what the others make.
enum class AnimationBlendMode : int { Blend, Additive };
constexpr std::string_view EnumName(AnimationBlendMode mode) {
    return mode == AnimationBlendMode::Blend ? "Blend" : mode == AnimationBlendMode::Additive ? "Additive" : "";
}

/// How one clip plays on one model.
class AnimationState : public Mortal {
public:
    std::string name;
    std::shared_ptr<AnimationClip> clip;
    int layer = 0;
    WrapMode wrapMode = WrapMode::Once;
    AnimationBlendMode blendMode = AnimationBlendMode::Blend;
    float speed = 1; // backwards below 0
    float time = 0;  // seconds into the clip

    float Length() const { return clip->length; }
    bool IsPlaying() const { return playing; }
    /// From now on it moves only the bones given here and those below them.
    void AddMixingTransform(Ref<SceneObject> bone);

private:
    friend class Animation;
    void FadeTo(float target, float seconds);
    void Stop();

    bool playing = false, fresh = false; // fresh: an event right at its time is still to come
    float weight = 0, targetWeight = 0, fadeSpeed = 0;
    std::vector<Ref<SceneObject>> mixing;
    std::vector<int> targets; // for each track, -1 if it moves nothing; empty until first needed
};

/// Plays clips by name on the bones below its object. A clip replaces the others of its layer, and covers lower layers
/// while it plays. Names that it doesn't have are passed over.
class Animation : public Component {
public:
    std::vector<std::shared_ptr<AnimationClip>> clips; // those that its template brings
    std::string playAutomatically;                     // the clip that starts whenever it is enabled
    bool animatePhysics = false;                       // time passes in the fixed steps
    bool alwaysAnimate = false; // else the bones rest while no camera sees the model; time and events go on

    /// Under its own name or the one given, in place of any that had the name.
    Ref<AnimationState> AddClip(std::shared_ptr<AnimationClip> clip, std::string name = {});
    void RemoveClip(std::string_view name);
    Ref<AnimationState> State(std::string_view name);
    std::vector<Ref<AnimationState>> States(); // in the order of their addition
    std::shared_ptr<AnimationClip> GetClip(std::string_view name);

    /// One that plays already goes on.
    void Play(std::string_view name) { CrossFade(name, 0); }
    void CrossFade(std::string_view name, float seconds = 0.3f);
    /// Starts it over, fading from where it was.
    void CrossFadeAnew(std::string_view name, float seconds = 0.3f);
    /// Fades it to a weight and leaves the others as they are.
    void Blend(std::string_view name, float weight = 1, float seconds = 0.3f);
    void Stop(std::string_view name); // and rewinds
    void Stop();
    bool IsPlaying(std::string_view name);
    bool IsPlaying() const;

    /// Puts the bones now where the clips have them.
    void Sample();

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnEnable() override;
    void OnDestroy() override;
    void OnFixedStep() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    struct Target { // one channel of one bone
        Ref<SceneObject> bone;
        AnimationClip::Channel channel;
        AnimationClip::Value rest, sum;
        float left, layerWeight; // what higher layers have left over; what this layer's clips ask for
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
    std::list<AnimationState> echoes; // what is left of a clip that ended or started over, fading without events
    std::vector<AnimationState*> active;
    std::vector<Target> targets;
    std::vector<Ref<ModelRenderer>> renderers;
    bool tookOwnClips = false, posed = false;
};
