#pragma once
#include "engine/SceneObject.h"
#include "engine/Tween.h"

class FObject;

/// Animates its object, a popup, out of something in the house: above it if there is room, otherwise below. To appear
/// in another place, the popup first disappears.
class HousingDynamicPopupShower : public Component {
public:
    std::function<void()> beforeStartToShow; // must fill the popup
    Ref<SceneObject> neighbour;              // something to the right of the popup that it mustn't cover

    void ShowAt(const FObject& node, float distance); // distance: in world units
    void Show(Vector3 from, Vector3 to);              // from and to: world positions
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
    Vector2 reach{380, 190}; // maximum distance from the centre of the screen, in pixels
    bool isOn = false, isToggling = false, isRegistered = false;
    Vector3 registeredFrom, registeredTo;
    Vector3 start, end; // in UI coordinates
    float shown = 0;
    Tween tween;
};
