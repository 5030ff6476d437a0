/*
 * Moves, ages and fades a pool of sprite copies, then emits new ones at the set rate. OnFrame
 * treats the living first, so a new particle starts to move one frame after Emit placed it.
 */
#include "engine/sprites/SpriteEmitter.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Pixels.h"
#include "engine/Template.h"

#include <numbers>

COMPONENT(SpriteEmitter);

void SpriteEmitter::NameFields(Fields& f) {
    f("particle", particle);
    f("maxParticles", maxParticles);
    f("rate", settings.rate);
    f("lifetime", settings.lifetime);
    InPixels(f, "area", area);
    InPixels(f, "velocityMin", settings.velocityMin);
    InPixels(f, "velocityMax", settings.velocityMax);
}

int SpriteEmitter::Living() const {
    return static_cast<int>(std::ranges::count(particles, false, &Particle::IsOver));
}

// due carries fractions over: at a rate of 4 and frames of 0.1 s it grows by 0.4, so the third
// frame reaches 1.2, emits one particle and keeps 0.2.
void SpriteEmitter::OnFrame() {
    const float dt = Clock::DeltaTime();
    for (Particle& each : particles) {
        if (each.IsOver()) continue;
        each.age += dt;
        each.velocity.y -= 9.81f * each.gravity * dt;
        SceneObject& object = each.sprite->Object();
        object.SetLocalPosition(object.LocalPosition() + Vector3{each.velocity.x * dt, each.velocity.y * dt, 0});
        object.SetActive(!each.IsOver());
        // Half a sine wave over the life: alpha is 0 at birth, 1 halfway and back near 0 at the
        // end.
        if (!each.IsOver()) each.sprite->SetAlpha(std::sin(std::numbers::pi_v<float> * each.age / each.lifetime));
    }
    // A long frame owes no more than would still be alive.
    for (due += settings.rate * std::min(dt, settings.lifetime); due >= 1; due--) Emit();
}

void SpriteEmitter::Emit() {
    auto born = std::ranges::find_if(particles, &Particle::IsOver);
    if (born == particles.end()) {
        // At the limit this birth is dropped, not postponed, since OnFrame still takes it off due.
        if (std::ssize(particles) >= maxParticles) return;
        born = particles.insert(born, {Instantiate(particle, Ref<SceneObject>(&Object()))});
    }
    const auto within = [](Vector2 low, Vector2 high) {
        return Vector2{Random::Range(low.x, high.x), Random::Range(low.y, high.y)};
    };
    *born = {born->sprite, within(settings.velocityMin, settings.velocityMax), settings.gravity, 0, settings.lifetime};
    // The area is centred on the emitter: a width of 300 gives x from -150 to 150.
    const Vector2 place = within(area * -0.5f, area * 0.5f);
    born->sprite->SetAlpha(0);
    born->sprite->Object().SetLocalPosition({place.x, place.y, 0});
    born->sprite->Object().SetLocalScale({settings.size, settings.size, 1});
    born->sprite->Object().SetActive(true);
}
