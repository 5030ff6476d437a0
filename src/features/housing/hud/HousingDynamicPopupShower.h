#pragma once
#include "engine/SceneObject.h"
#include "engine/Tween.h"

class FObject;

/// Its object is a popup that pops out of something in the house: above it where there is room, else below. One that is
/// to show elsewhere hides first.
class HousingDynamicPopupShower : public Component {
public:
    std::function<void()> beforeStartToShow; // fills the popup
    Ref<SceneObject> neighbour;              // on the right; it isn't covered while it shows

    void ShowAt(const FObject& node, float distance); // in the world
    void Show(Vector3 from, Vector3 to);              // from point to point of the world
    void Hide();
    void HideImmediately();
    bool IsShown() const { return isOn; }

    void NameFields(Fields& f) override;
    void OnWake() override { HideImmediately(); }

private:
    static Vector3 GameWorldToUIWorld(Vector3 point);
    void Blend(bool on);
    void OnTogglingFinished();

    float showTime = 0.18f, hideTime = 0.1f;
    Vector2 reach{380, 190}; // how far from the screen's middle it may stand, in pixels
    bool isOn = false, isToggling = false, isRegistered = false;
    Vector3 registeredFrom, registeredTo;
    Vector3 start, end; // in the interface
    float shown = 0;
    Tween tween;
};
