#pragma once
#include "engine/SceneObject.h"
#include "engine/Tween.h"

/// Animates the lobby's texts and pictures: they grow from nothing, with a bounce.
template <class T>
Tween PopIn(const Ref<T>& part, float seconds = 0.5f, Ease ease = Ease::OutElastic, float overshoot = 1.1f) {
    return Tweens::Scale(&part->Object(), {1, 1, 1}, seconds).SetEase(ease, overshoot);
}

template <class... Parts>
void ShrinkAway(const Parts&... parts) {
    (parts->Object().SetLocalScale({0, 0, 0}), ...);
}
