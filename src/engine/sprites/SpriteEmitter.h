#pragma once
#include "engine/sprites/Kit2dSprite.h"

/// A flat particle system: copies of one sprite appear in an area, drift, and fade in and out over their life.
///     "SpriteEmitter": {"particle": "Mote", "area": [300, 200], "rate": 4, "lifetime": 4, "velocityMax": [2, 2]}
/// The particle is an inactive child; lengths are in pixels.
class SpriteEmitter : public Component {
public:
    /// What a particle is born with; a change leaves the living ones alone.
    struct Settings {
        float rate = 1, lifetime = 1; // a second, seconds
        float size = 1;               // times the sprite's own
        float gravity = 0;            // times the earth's; below 0 they rise
        Vector2 velocityMin, velocityMax;
    } settings;

    int Living() const;

    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    struct Particle {
        Ref<Kit2dSprite> sprite;
        Vector2 velocity;
        float gravity = 0, age = 0, lifetime = 0;
        bool IsOver() const { return age >= lifetime; }
    };
    void Emit();

    Ref<Kit2dSprite> particle;
    Vector2 area;
    int maxParticles = 200;
    std::vector<Particle> particles; // those that are over are used again
    float due = 0;
};
