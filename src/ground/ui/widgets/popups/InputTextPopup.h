#pragma once
#include "ground/ui/widgets/popups/MessagePopups.h"

class CustomInputText;

/// Asks for one line of text. The back key closes it without a callback.
class InputTextPopup : public MessagePopup {
public:
    Ref<CustomInputText> inputText;
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override { return OrvaneUIPopup::OnClickBackBtn(); }
    void NameFields(Fields& f) override;
};
