#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

#include <any>
#include <optional>

class CustomTextMesh;

/// A list of short texts with a title. Its request is a CreateData with a ViewSetting and optionally a Handler.
class SimpleTextListPopupUI : public OrvaneUIPopup {
public:
    static constexpr const char *VIEW_SETTING = "ViewSetting", *UI_EVENT_HANDLER = "UIEventHandler";
    enum class Event : int { OnClickLeftButton = 0, OnClickRightButton = 1 };
    using Handler = std::function<void(Event, const std::any&)>;
    struct ViewSetting {
        std::string Title, PopupText;
        std::optional<std::string> LeftButtonLabel, RightButtonLabel; // without a label the button is hidden
        std::vector<std::string> Contents;
    };

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void OnClickLeft() { Answer(Event::OnClickLeftButton); }
    void OnClickRight() { Answer(Event::OnClickRightButton); }
    void Answer(Event event);

    Ref<CustomTextMesh> titleText, popupText, textInstance, leftButtonLabel, rightButtonLabel;
    std::vector<Ref<CustomTextMesh>> rows;
    Handler uiEventHandler;
};
