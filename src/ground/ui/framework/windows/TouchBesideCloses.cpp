/*
 * Closes an opened list when a touch begins outside both the list and its opener. It listens for
 * touches only while enabled, so a hidden list doesn't react.
 */
#include "ground/ui/framework/windows/TouchBesideCloses.h"

#include "engine/BoxCollider.h"
#include "engine/SceneObject.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"

COMPONENT(TouchBesideCloses);

void TouchBesideCloses::AddTo(SceneObject& list, const Ref<SceneObject>& opener, std::function<void()> close) {
    const auto added = list.Add<TouchBesideCloses>();
    added->opener = opener;
    added->close = std::move(close);
}

void TouchBesideCloses::OnEnable() {
    if (const auto input = Kit2dUIManager::Instance()) input->OnTouchBegan.Add(this, &TouchBesideCloses::OnTouch);
}

void TouchBesideCloses::OnDisable() {
    // Avoids creating a manager just to unsubscribe from it.
    if (const auto input = Kit2dUIManager::Instance__NoCreate())
        input->OnTouchBegan.Remove(this, &TouchBesideCloses::OnTouch);
}

void TouchBesideCloses::OnTouch(float x, float y) {
    const auto touched = Kit2dUIManager::ColliderAt({x, y});
    // Without a touched collider this is false for both parts, so a touch on empty space closes
    // the list.
    const auto isOn = [&](const Ref<SceneObject>& part) { return touched && part && touched->Object().IsBelow(*part); };
    if (!isOn(&Object()) && !isOn(opener)) close();
}
