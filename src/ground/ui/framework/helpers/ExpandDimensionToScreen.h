#pragma once
#include "engine/SceneObject.h"

#include <optional>

class BoxCollider;
class Kit2dCamera;
class Kit2dSprite;

/// Makes an ExpandDimensionToScreen of its object so much higher while the layout is the lying one.
class ExpandDimensionToScreenScaleFactor : public Component {
public:
    float heightScaleFactor = 1;
    float HeightScaleFactor() const;
    void NameFields(Fields& f) override;
};

/// Stretches a sprite, a collider or both over the screen.
class ExpandDimensionToScreen : public Component {
public:
    Ref<Kit2dSprite> sprite;
    Ref<BoxCollider> boxCollider; // never smaller than its template has it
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
    Vector3 scale; // the object's in the world, when it last covered the screen
    Ref<Kit2dCamera> camera;
    std::optional<Vector3> authoredSize;
};
