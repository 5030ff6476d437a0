#pragma once
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/requests/Window_Random_Item.h"

class CustomTextMesh;
class FittingModel;
class Kit2dUIItem;

/// Shows a random hairstyle or face. The player can keep it or go back to the old one.
class RandomItemPopupUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void NameFields(Fields& f) override;
    bool OnClickBackBtn() override; // same as the cancel button

private:
    void Repaint();
    void OnDrawn(int number);
    void OnClickCancle();
    void OnClickConfirm();
    void Answer(uint8_t keep, std::function<void(const RequestGuard::Answer&)> answered);

    std::shared_ptr<Window_Random_Item> uiData;
    bool isDrawn = false; // the player must accept or refuse the new look
    int rhf = 0;
    RequestGuard guard;

    Ref<CustomTextMesh> titleTMesh, cancelTMesh, confirmTMesh, warningTMesh;
    Ref<Kit2dUIItem> cancelButton, confirmButton;
    Ref<FittingModel> figure;
    float modelHeight = 30; // in world units
};
