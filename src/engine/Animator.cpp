/*
 * Moves, scales, turns and fades an object along lists of keys. OnFrame advances the normalized
 * time and hands it to Play, which stores it and applies each list that has keys.
 */
#include "engine/Animator.h"

#include "engine/Clock.h"
#include "engine/EvenKeys.h"
#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"

COMPONENT(Animator);

void Animator::NameFields(Fields& f) {
    f("length", length);
    f("loops", loops);
    f("positions", positions);
    f("scales", scales);
    f("angles", angles);
    f("alphas", alphas);
}

void Animator::Play(float normalizedTime) {
    // A looping time of 1.25 becomes 0.25; otherwise it stays at 1, which is where OnFrame stops
    // advancing.
    time = loops ? normalizedTime - std::floor(normalizedTime) : Clamp01(normalizedTime);
    if (!positions.empty()) Object().SetLocalPosition(AlongKeys(positions, time, {}));
    if (!scales.empty()) Object().SetLocalScale(Vector3{1, 1, 1} * AlongKeys(scales, time, 1.f));
    if (!angles.empty()) Object().SetLocalRotation(Quaternion::Euler(0, 0, AlongKeys(angles, time, 0.f)));
    if (const auto sprite = alphas.empty() ? nullptr : Object().Get<Kit2dSprite>())
        sprite->SetAlpha(AlongKeys(alphas, time, 1.f));
}

void Animator::OnFrame() {
    // A length of 0 would divide by zero. At a length of 0.8 and a speed of 2, a frame of 0.04
    // seconds adds 0.1.
    if (length > 0 && time < 1) Play(time + Clock::DeltaTime() * speed / length);
}
