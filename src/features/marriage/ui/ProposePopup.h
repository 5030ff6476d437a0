#pragma once
#include "features/marriage/ui/PopupLimitTimer.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CommonSlot;
class CustomInputText;
class CustomTextMesh;
class FittingModel;
class UserCharacterData;
class UserItemData;

/// Lets the player choose a ring and write a message for a proposal. Closes together with the bag's list next to it.
class ProposePopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnStart() override;
    void Close() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void TakeRing(std::shared_ptr<UserItemData> item);
    void Propose();

    Ref<CommonButton> proposeButton;
    Ref<CustomInputText> proposeInputText;
    Ref<SceneObject> ringSlotHolder;
    Ref<FittingModel> figure;
    Ref<CommonSlot> ringSlot;
    Ref<OrvaneUIControl> itemListPopup;
    std::shared_ptr<UserCharacterData> targetUser;
    std::shared_ptr<UserItemData> ring;
};

/// Asks the other player to answer a proposal. Closes after the time given in the request.
class ProposeRequestPopupUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    bool OnClickBackBtn() override { return false; }
    void NameFields(Fields& f) override;

private:
    Ref<CommonButton> acceptButton, rejectButton;
    Ref<CustomTextMesh> messageText, ringText, remainTimeText;
    PopupLimitTimer limitTimer;
};
