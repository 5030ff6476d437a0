#pragma once
#include "engine/Component.h"
#include "ground/net/RequestGuard.h"

class CommonButton;
class CustomTextMesh;
class UserItemData;

/// A HUD button at weddings that uses up a motion item, such as fireworks. If the player has none, it leads to an NPC
/// who sells them.
class SocialMotionSlotUI : public Component {
public:
    void OnWake() override;
    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    bool CantUse() const;
    void CalculateData();
    void OnClickSlot();
    void AskToWalk();

    std::shared_ptr<UserItemData> nextItem; // the item to use up next, from the first stack
    int count = 0;                          // total of all stacks
    RequestGuard isRequesting;
    Ref<CommonButton> btnSocialMotionSlot;
    Ref<CustomTextMesh> textCount;
    Ref<SceneObject> mask; // covers the button while the item can't be used
};
