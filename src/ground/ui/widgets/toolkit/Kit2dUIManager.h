#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/device/Input.h"

#include <vector>

class BoxCollider;
class Camera;
class Kit2dUIItem;

/// The input manager: once a frame it finds the item under each touch, front camera first, and drives it.
class Kit2dUIManager : public Component {
public:
    static Ref<Kit2dUIManager> Instance(); // absent only when the app ends
    static Ref<Kit2dUIManager> Instance__NoCreate();

    // Input is on while it is asked for (the network blocks it) or forced (a system window shows).
    void SetInputEnabled(bool on);
    void SetInputForcedUse(bool on);
    bool InputEnabled() const { return inputEnabled; }
    bool InputFinalEnabled() const { return inputFinalEnabled; }
    bool UseMultiTouch() const { return useMultiTouch; }
    void SetUseMultiTouch(bool on);

    Signal<> OnAnyPress;    // at the end of a pass in which a touch began
    Signal<> OnInputUpdate; // after every pass
    Signal<float> OnScrollWheelChange;
    // In pixels of the screen. A move also tells the way from where the item was pressed.
    Signal<float, float> OnTouchBegan, OnTouchEnd;
    Signal<float, float, float, float> OnTouchMove;

    Ref<Kit2dUIItem> PressedUIItem() const; // that of the latest press
    /// The items below this one lose their press, and so their click: a swipe has taken the finger.
    void ClearPressesBelow(const Kit2dUIItem& item);

    /// The front-most camera that shows the object; absent, and logged, if there is none.
    static Ref<Camera> GetUICameraForControl(const SceneObject& control);
    /// What a touch at this pixel meets. In the interface a collider without an item keeps it from all behind.
    static Ref<BoxCollider> ColliderAt(Vector2 pixel);
    static Ref<Kit2dUIItem> ItemAt(Vector2 pixel);

    void OnWake() override;
    void OnFrame() override;
    void OnQuit() override;

private:
    struct Hold {
        Touch began;
        Ref<Kit2dUIItem> item;
        std::vector<Ref<Kit2dUIItem>> above; // they outlive a row that is destroyed under the finger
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
