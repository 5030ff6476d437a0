#pragma once
#include "features/growth/identity/StepPopup.h"

class CustomInputText;
class CustomTextMesh;
class ItemConsumer;
class Kit2dSprite;
class Kit2dUIItem;

/// Opens the popup for a new name, which can be free, have a price, or need an item; the item's handler is passed
/// along.
struct Popup_Name_Change : ScreenRequest {
    Popup_Name_Change(bool useItem, std::shared_ptr<ItemConsumer> consumableItem);
    bool useItem;
    std::shared_ptr<ItemConsumer> consumableItem;
};

/// The player first types a name, then confirms it. The popup closes when the request is sent; the code that sends it
/// reports the result.
class NameChangePopup : public StepPopup {
public:
    static std::string ValidateName(const std::string& nickname); // an error message; empty if the name is valid

    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override; // disabled in the second step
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

/// Tells new players where they can change their name.
class NameChangeAlertUI : public OrvaneUIPopup {
public:
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dUIItem> closeBtn, nextBtn;
};
