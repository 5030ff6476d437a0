#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/sprites/SpriteCollection.h"

/// Plays a clip of a collection on the sprite of its own object, in game time.
///     "Kit2dSpriteAnimator": {"clip": "torch"}
class Kit2dSpriteAnimator : public Component {
public:
    std::shared_ptr<SpriteCollection> library; // the sprite's own collection if there is none
    std::string defaultClip;                   // plays from the start
    Signal<> AnimationCompleted;               // a clip that doesn't loop has ended; its last frame stays

    // From the first frame on. A clip that isn't there is logged.
    void Play(std::string_view clipName);
    void Play(int clipId);
    void Stop() { playing = false; }
    bool Playing() const { return playing; }

    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnLateFrame() override;

private:
    const SpriteCollection* Library();
    void Begin(const SpriteClip* found, std::string_view asked);
    void ShowFrame(size_t frame);
    SpriteClip clip;
    float frames = 0; // since the clip's start
    bool playing = false;
};
