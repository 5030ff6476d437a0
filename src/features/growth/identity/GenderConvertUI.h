#pragma once
#include "features/growth/identity/StepPopup.h"
#include "ground/core/ValueSets.h"
#include "ground/net/RequestGuard.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
class UserItemData;

/// Opens the popup for a gender-change item.
struct GamePopup_GenderConvertUI : UICreateData {
    GamePopup_GenderConvertUI(std::shared_ptr<UserItemData> targetItem, GenderType curGenderType)
        : targetItem(std::move(targetItem)), curGenderType(curGenderType) {}
    std::shared_ptr<UserItemData> targetItem;
    GenderType curGenderType;
};

/// Shows the change, asks for confirmation, and reports when the server has made the change. After that, the player
/// must go to the character list, since the field still shows the old body.
class GenderConvertUI : public StepPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void OnClickUse();
    void OnClickOk();

    Ref<CustomTextMesh> showText, confirmText, resultText;
    Ref<Kit2dSprite> beforeSprite, afterSprite, resultSprite;
    Ref<Kit2dUIItem> acceptBtn, useBtn, okBtn;
    Ref<SceneObject> confirmButtons;
    std::shared_ptr<UserItemData> targetItem;
    RequestGuard guard;
};
