#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

class BoxCollider;
class Kit2dUIItem;

/// Shrinks its object while its touch item is pressed. The touch area keeps its size on the screen.
class Kit2dUITweenItem : public Component {
public:
    Vector3 onDownScale{0.9f, 0.9f, 0.9f};
    float tweenDuration = 0.1f;
    bool canButtonBeHeldDown = true; // if false, the object grows back immediately, even while it is still pressed
    bool useOnReleaseInsteadOfOnUp = false;

    /// Call this after changing the collider's size: the new size becomes the normal one.
    void SetupStartingSize();
    void SetupStartingSize(Vector3 size) { m_vStartingSize = size; }
    // The values while it isn't pressed.
    Vector3 RestScale() const;
    Rect RestArea() const; // area of the collider

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void ButtonDown();
    void ButtonUp();
    void TweenTo(Vector3 target);
    void SetScale(Vector3 scale);
    Routine ScaleTween();

    Ref<Kit2dUIItem> uiItem;
    Ref<BoxCollider> m_coll;
    Vector3 onUpScale, tweenTargetScale, tweenStartingScale, m_vStartingSize, m_vStartingCenter;
    bool internalTweenInProgress = false;
    bool atRest = true;
};
