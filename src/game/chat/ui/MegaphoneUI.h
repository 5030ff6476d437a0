#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomInputText;
class UserItemData;

/// Asks for the message to send with a megaphone, the item passed as "MEGAPHONE_ITEM".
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
