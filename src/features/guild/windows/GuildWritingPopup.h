#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CustomInputText;
class CustomTextMesh;
class Kit2dSprite;

/// A sheet to write on, for the guild.
class GuildWritingPopup : public OrvaneUIPopup {
public:
    using OnText =
        std::function<bool(const std::string&)>; // whether it is done: the sheet stays with a text that isn't fit
    /// The text is only a hint, unless it is the notice, which is changed.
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
