#include "ground/ui/widgets/popups/InputTextPopup.h"

#include "engine/Fields.h"
#include "ground/ui/widgets/controls/CustomInputText.h"

COMPONENT(InputTextPopup);

void InputTextPopup::NameFields(Fields& f) {
    MessagePopup::NameFields(f);
    f("inputText", inputText);
}

void InputTextPopup::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CommonPopup_InputText>(data);
    inputText->inputKeyboardType = static_cast<KeyboardType>(request.inputKeyboardType);
    inputText->isPasswordField = request.isPasswordField;
    inputText->maxCharacterLength = request.maxStringCount;
    const auto typed = [this, tell = request.OnClick] {
        if (tell) tell(std::string(inputText->Text()));
    };
    Ask(request.titleName, request.msg, {}, typed, request.OnCancel);
}
