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

/// Where a ring is chosen and a few words are found, before the question. The bag's list beside it closes with it.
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

/// The question, for who is asked. It waits for an answer as long as the request says.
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
