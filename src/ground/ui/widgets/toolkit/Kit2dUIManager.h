#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/device/Input.h"

#include <vector>

class BoxCollider;
class Camera;
class Kit2dUIItem;

/// The input manager. Once per frame, it finds the item under each touch, starting with the front camera, and passes
/// the touch to it.
class Kit2dUIManager : public Component {
public:
    static Ref<Kit2dUIManager> Instance(); // null only when the app is closing
    static Ref<Kit2dUIManager> Instance__NoCreate();

    // Input is on if it is enabled (the network disables it at times) or forced (while a system window is open).
    void SetInputEnabled(bool on);
    void SetInputForcedUse(bool on);
    bool InputEnabled() const { return inputEnabled; }
    bool InputFinalEnabled() const { return inputFinalEnabled; }
    bool UseMultiTouch() const { return useMultiTouch; }
    void SetUseMultiTouch(bool on);

    Signal<> OnAnyPress;    // at the end of an update in which a touch began
    Signal<> OnInputUpdate; // after every update
    Signal<float> OnScrollWheelChange;
    // In screen pixels. OnTouchMove also has the distance from where the item was pressed.
    Signal<float, float> OnTouchBegan, OnTouchEnd;
    Signal<float, float, float, float> OnTouchMove;

    Ref<Kit2dUIItem> PressedUIItem() const; // the item of the latest press
    /// Cancels the presses of items below this one, so that they get no click, because the finger is swiping.
    void ClearPressesBelow(const Kit2dUIItem& item);

    /// The front camera that shows the object. If there is none, logs an error and returns null.
    static Ref<Camera> GetUICameraForControl(const SceneObject& control);
    /// What a touch at this pixel would hit. In the UI, a collider without a touch item blocks everything behind it.
    static Ref<BoxCollider> ColliderAt(Vector2 pixel);
    static Ref<Kit2dUIItem> ItemAt(Vector2 pixel);

    void OnWake() override;
    void OnFrame() override;
    void OnQuit() override;

private:
    struct Hold {
        Touch began;
        Ref<Kit2dUIItem> item;
        // the parents of `item`, stored here because `item` may be destroyed during the touch
        std::vector<Ref<Kit2dUIItem>> above;
        Ref<Kit2dUIItem> Lowest() const;
    };
    void ApplyFlags();
    void Pass();
    void Begin(const Touch& touch);
    void Continue(const Touch& touch);

    std::vector<Hold> holds;
    bool IsUpdating = false, inputFinalEnabled = true, inputEnabled = true, inputForcedUse = false;
    bool useMultiTouch = true;
    int lastPassFrame = -1;
};
