#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/sprites/SpriteCollection.h"

/// Plays a clip of a sprite collection on the sprite of the same object, in game time.
///     "Kit2dSpriteAnimator": {"clip": "torch"}
class Kit2dSpriteAnimator : public Component {
public:
    std::shared_ptr<SpriteCollection> library; // if null, the sprite's own collection
    std::string defaultClip;                   // played from the start
    Signal<> AnimationCompleted;               // a clip that doesn't loop has ended; its last frame stays visible

    // Starts at the first frame. A clip that doesn't exist is logged.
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
    float frames = 0; // frames since the clip started
    bool playing = false;
};
