#pragma once
#include "ground/ui/widgets/popups/MessagePopups.h"

class CustomInputText;

/// Asks the player for one line of text. The back key closes it without calling a callback.
class InputTextPopup : public MessagePopup {
public:
    Ref<CustomInputText> inputText;
    void SetScreen(const OpenRequest& data) override;
    bool OnClickBackBtn() override { return OrvaneUIPopup::OnClickBackBtn(); }
    void NameFields(Fields& f) override;
};
