#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/device/Input.h"

enum class E_SOUND_PLAY_CONDITION : int;

/// The touch item of every button, slot, tab and row. It converts touches on its object's BoxCollider to events.
/// Pressing raises Down. Leaving the item raises Up. Lifting the finger raises Up and Click, if the item is still
/// pressed, and then Release.
class Kit2dUIItem : public Component {
public:
    Signal<> OnDown, OnUp, OnClick, OnRelease;
    Signal<Ref<Kit2dUIItem>> OnDownUIItem, OnUpUIItem, OnClickUIItem, OnReleaseUIItem;

    bool isChildOfAnotherUIItem = true;     // passes presses on to the closest item above it
    bool registerPressFromChildren = false; // is also pressed by presses of items below it

    bool IsPressed() const { return isPressed; }
    /// Whether the finger of the last press was lifted. While input is blocked, which is when a reply is awaited, this
    /// is the only way to know.
    bool IsLifted() const;
    const ::Touch& Touch() const { return touch; } // of the current or last press
    Vector3 TouchPos() const;                      // position of that touch in world space, at the item's depth

    void ChangeSound(E_SOUND_PLAY_CONDITION condition); // UI_SOUND_START_ID: no sound
    /// False for items with their own Down handlers.
    bool HasClickSound() const;
    /// Raises the events of a whole tap.
    void SimulateClick();
    /// Ends a press in the same way as lifting the finger.
    void Release();

    void UpdateParent();
    void InternalSetIsChildOfAnotherUIItem(bool on) { isChildOfAnotherUIItem = on; }

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnStart() override;

private:
    friend class Kit2dUIManager;
    void Press(const ::Touch& by, bool fromChild);
    void Follow(const ::Touch& by, const Ref<Kit2dUIItem>& over);
    void Exit();
    void Raise(const Signal<>& plain, const Signal<Ref<Kit2dUIItem>>& withItem);
    void PlayClickSound();

    bool isPressed = false;
    ::Touch touch{};
    Ref<Kit2dUIItem> parentUIItem;
    int m_nSoundConditionDataId = -1;
};
