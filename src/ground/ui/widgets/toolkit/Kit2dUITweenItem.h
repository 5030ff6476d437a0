#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

class BoxCollider;
class Kit2dUIItem;

/// Shrinks its object while the touch item on it is held. The touch area keeps its size on screen.
class Kit2dUITweenItem : public Component {
public:
    Vector3 onDownScale{0.9f, 0.9f, 0.9f};
    float tweenDuration = 0.1f;
    bool canButtonBeHeldDown = true; // else it springs back at once
    bool useOnReleaseInsteadOfOnUp = false;

    /// For whoever resizes the collider: this is its size at rest from now on.
    void SetupStartingSize();
    void SetupStartingSize(Vector3 size) { m_vStartingSize = size; }
    // As they are while it isn't pressed.
    Vector3 RestScale() const;
    Rect RestArea() const; // of its collider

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
