#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomInputText;
class UserItemData;

/// Asks what the megaphone under "MEGAPHONE_ITEM" is to call out.
class MegaphoneUI : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void Send();
    Ref<CustomInputText> inputText;
    Ref<CommonButton> okButton;
    std::shared_ptr<UserItemData> item;
};
