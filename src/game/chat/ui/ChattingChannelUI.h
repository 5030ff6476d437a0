#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

#include <functional>

class CommonButton;
class CustomTextMesh;
class NumberPadUI;

/// Asks for the number of a chat channel. The code that opens this popup handles the number, and closes the popup.
class ChattingChannelUI : public OrvaneUIPopup {
public:
    static constexpr int LastChannel = 500;
    std::function<void(int)> OnInputEntered;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

protected:
    Ref<NumberPadUI> numberPadUI;

private:
    void OnScreenChanged(Rect, Rect, Rect, Rect) { Close(); }
    Ref<CustomTextMesh> channelText;
    Ref<CommonButton> okButton;
    int curChannel = 0;
};

/// The same popup for a portrait screen, in front of the chat.
class PortraitChattingChannelUI : public ChattingChannelUI {
public:
    void SetScreen(const OpenRequest& data) override;
    void OnFrame() override;
};
