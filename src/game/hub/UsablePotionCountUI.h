#pragma once
#include "engine/Ref.h"

class CustomTextMesh;
class Fields;
class SceneObject;

/// The potions that may still be drunk in a dungeon or a match. It is part of a widget, which names its fields; one
/// without shows nothing.
struct UsablePotionCountUI {
    Ref<SceneObject> usablePotionRoot;
    Ref<CustomTextMesh> usablePotionCountText;

    void Init(int left, int total); // and shows it
    void Refresh(int left, int total);
    void Hide();
    void NameFields(Fields& f);
};
