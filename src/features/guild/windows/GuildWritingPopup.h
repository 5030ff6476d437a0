#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomInputText;
class CustomTextMesh;
class Kit2dSprite;

/// Lets the player write a text for the guild.
class GuildWritingPopup : public OrvaneUIPopup {
public:
    using OnText =
        std::function<bool(const std::string&)>; // returns whether the text was accepted; if not, the popup stays open
    /// `shown` is only a hint in the empty box; but if `isNotice`, it is the current notice to edit.
    void InitStr(const std::string& shown, OnText commit, bool isNotice);

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void Confirm();
    void Fit();
    OnText OnClickCheckButton;
    Ref<Kit2dSprite> jobIcon;
    Ref<CustomTextMesh> levName;
    Ref<CustomInputText> inputText;
    float letterSize = 0, lineWidth = 0;
};
