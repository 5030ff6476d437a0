#pragma once
#include "app/title/intro/popups/eInputPopupErrorType.h"
#include "engine/Component.h"

class CustomInputText;
class Kit2dSprite;

/// An input line of an account popup, with icons for the result of its last check.
class InputPopupLineSpace : public Component {
public:
    Ref<CustomInputText> inputText;
    Ref<Kit2dSprite> validationSuccessIcon, validationFailIcon;
    eInputPopupErrorType errType{};

    const std::string& Text() const;
    bool ValidateInputText_ID();
    bool ValidateInputText_PW();
    bool ValidateInputText(std::string_view target); // true if both texts are the same
    bool ShowValidationIcon(bool isValid) const;     // returns isValid
    void NameFields(Fields& f) override;

    static eInputPopupErrorType CheckID(std::string_view id); // must be an e-mail address
    static eInputPopupErrorType CheckPW(std::string_view password);
};
