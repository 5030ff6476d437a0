#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

class CustomTextMesh;
class GiftSlots;
class Kit2dSprite;
struct InfiniteTowerData;

/// A floor of the tower, with its door.
class InfiniteTowerLevelItem : public Component {
public:
    enum State { Closed, Next, Cleared };
    Signal<> OnTouch;

    void Show(const InfiniteTowerData& stage, State state, int bestTime); // bestTime: in hundredths of a second
    void NameFields(Fields& f) override;

private:
    void Touch() { OnTouch(); }
    void Describe(); // shows the requirements
    const InfiniteTowerData* stage = nullptr;
    Ref<Kit2dSprite> Door;
    Ref<CustomTextMesh> FloorText, ClearTimeText;
    Ref<SceneObject> ClearObject;
    Ref<GiftSlots> gifts;
};
