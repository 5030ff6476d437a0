#pragma once
#include "features/growth/identity/StepPopup.h"

class CustomInputText;
class CustomTextMesh;
class ItemConsumer;
class Kit2dSprite;
class Kit2dUIItem;

/// Asks for a new name: free, for a price, or with an item, whose handler comes along.
struct Popup_Name_Change : ScreenRequest {
    Popup_Name_Change(bool useItem, std::shared_ptr<ItemConsumer> consumableItem);
    bool useItem;
    std::shared_ptr<ItemConsumer> consumableItem;
};

/// First the name is typed, then it is confirmed. The popup closes with the request; whoever sent that tells how it
/// went.
class NameChangePopup : public StepPopup {
public:
    static std::string ValidateName(const std::string& nickname); // what is wrong with it; empty for a good one

    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override; // not from the second step
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void OnClickNext();
    void OnClickConfirm();
    void RequestNameChange();

    Ref<CustomInputText> nameInput;
    Ref<CustomTextMesh> currentNameText, payCostText, nameText;
    Ref<Kit2dSprite> payTypeSprite;
    Ref<Kit2dUIItem> nextBtn, okBtn;
    std::shared_ptr<Popup_Name_Change> data;
    std::string newName;
};

/// Tells a new player where the name can be changed.
class NameChangeAlertUI : public OrvaneUIPopup {
public:
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dUIItem> closeBtn, nextBtn;
};
