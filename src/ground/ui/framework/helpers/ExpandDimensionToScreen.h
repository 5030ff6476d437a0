#pragma once
#include "engine/SceneObject.h"

#include <optional>

class BoxCollider;
class Kit2dCamera;
class Kit2dSprite;

/// Multiplies the height of the ExpandDimensionToScreen on the same object, in landscape layout only.
class ExpandDimensionToScreenScaleFactor : public Component {
public:
    float heightScaleFactor = 1;
    float HeightScaleFactor() const;
    void NameFields(Fields& f) override;
};

/// Stretches a sprite, a collider or both to the size of the screen.
class ExpandDimensionToScreen : public Component {
public:
    Ref<Kit2dSprite> sprite;
    Ref<BoxCollider> boxCollider; // never smaller than in the template
    bool nativeOnPortrait = false;
    Ref<ExpandDimensionToScreenScaleFactor> ScaleFactor;

    void UpdateScreen();
    float GetHeightScale() const { return ScaleFactor ? ScaleFactor->HeightScaleFactor() : 1; }

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnStart() override { UpdateScreen(); }
    void OnDisable() override;
    void OnLateFrame() override;

private:
    void Cover(Rect screen);
    Vector3 scale; // the object's world scale when it last covered the screen
    Ref<Kit2dCamera> camera;
    std::optional<Vector3> authoredSize;
};
