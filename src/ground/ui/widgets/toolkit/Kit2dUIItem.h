#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/device/Input.h"

enum class E_SOUND_PLAY_CONDITION : int;

/// The touch item under every button, slot, tab and row: it turns touches on its object's BoxCollider into events.
/// A press raises down; leaving the item raises up; lifting raises up and click if it is still pressed, then release.
class Kit2dUIItem : public Component {
public:
    Signal<> OnDown, OnUp, OnClick, OnRelease;
    Signal<Ref<Kit2dUIItem>> OnDownUIItem, OnUpUIItem, OnClickUIItem, OnReleaseUIItem;

    bool isChildOfAnotherUIItem = true;     // it passes its presses on to the nearest item above it
    bool registerPressFromChildren = false; // it is pressed with the items below it

    bool IsPressed() const { return isPressed; }
    /// The finger of the last press is up. While input is off, as an answer is awaited, nothing else tells of it.
    bool IsLifted() const;
    const ::Touch& Touch() const { return touch; } // of the current or last press
    Vector3 TouchPos() const;                      // the same in the world, at the item's depth

    void ChangeSound(E_SOUND_PLAY_CONDITION condition); // UI_SOUND_START_ID silences it
    /// Items with down handlers of their own make no sound.
    bool HasClickSound() const;
    /// Raises the events of a whole tap.
    void SimulateClick();
    /// Ends a press as lifting the finger does.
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
