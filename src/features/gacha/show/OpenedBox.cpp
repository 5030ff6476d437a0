/*
 * Swaps a closed box for its opened picture and lets the prize grow out of it.
 */
#include "features/gacha/show/OpenedBox.h"

#include "engine/Fields.h"
#include "engine/Tween.h"
#include "engine/sprites/Kit2dSprite.h"

COMPONENT(OpenedBox);

void OpenedBox::NameFields(Fields& f) {
    f("picture", picture);
    f("prize", prize);
}

/// Moves an object from another place to the origin of its parent, while its size changes.
static void ComeFrom(Vector3 place, float oldSize, float size, SceneObject& object) {
    constexpr float seconds = 0.4f;
    // An earlier tween would otherwise go on pulling the object towards its old target.
    Tweens::KillOf(&object);
    object.SetPosition({place.x, place.y, object.Position().z});
    object.SetLocalScale({oldSize, oldSize, oldSize});
    Tweens::Move(&object, {}, seconds).SetEase(Ease::OutBack);
    Tweens::Scale(&object, {size, size, size}, seconds).SetEase(Ease::OutBack);
}

void OpenedBox::Show(const Kit2dSprite& closed, float size) {
    const SceneObject& box = closed.Object();
    if (!picture->Object().ActiveInScene()) {
        picture->SetSprite(closed.SpriteName() + "_open");
        ComeFrom(box.Position(), box.LocalScale().x, 1, picture->Object());
    }
    // Must follow the picture's move: the prize starts where the picture is now, which at a first
    // opening is the closed box's position.
    ComeFrom(picture->Object().Position(), 0.2f, size, *prize);
    Object().SetActive(true);
}
