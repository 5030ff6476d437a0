#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "user/account/CostumeBookService.h"

class CustomTextMesh;
class Kit2dUIItem;
class UserItemData;

/// Asks whether to register a costume in the costume book, which uses up the costume. Shows the points it gives and how
/// often it has been registered; appears when these numbers have loaded.
class CostumeBookRegistPopupUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    Routine RequestCostumeBookList();
    void RequestCount();
    void Show(bool isFirstRegistering, int regCount);
    void OnClickYes();

    std::shared_ptr<UserItemData> userItem;
    CostumeBookService costumeBookService;
    Ref<CustomTextMesh> popupText, decoPointText, countText;
    Ref<SceneObject> warningText;
    Ref<Kit2dUIItem> yesButton;
};
