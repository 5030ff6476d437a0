#pragma once
#include "engine/Component.h"
#include "ground/net/RequestGuard.h"

class CommonButton;
class CustomTextMesh;
class UserItemData;

/// A button over a wedding that uses up a motion item, as fireworks. Without one it leads to who sells them.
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

    std::shared_ptr<UserItemData> nextItem; // the first stack
    int count = 0;                          // in all stacks
    RequestGuard isRequesting;
    Ref<CommonButton> btnSocialMotionSlot;
    Ref<CustomTextMesh> textCount;
    Ref<SceneObject> mask; // over the button while it can't be used
};
