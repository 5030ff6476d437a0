#pragma once
#include "engine/Ref.h"

class CustomTextMesh;
class Fields;
class SceneObject;

/// Shows how many potions can still be used in a dungeon or match. Part of a widget, which must name its fields; if it
/// doesn't, nothing is shown.
struct UsablePotionCountUI {
    Ref<SceneObject> usablePotionRoot;
    Ref<CustomTextMesh> usablePotionCountText;

    void Init(int left, int total); // also makes the count visible
    void Refresh(int left, int total);
    void Hide();
    void NameFields(Fields& f);
};
