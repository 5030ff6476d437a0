#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

#include <any>
#include <optional>

class CustomTextMesh;

/// A titled list of short texts. Its request is a CreateData with a ViewSetting and, if wanted, a Handler.
class SimpleTextListPopupUI : public OrvaneUIPopup {
public:
    static constexpr const char *VIEW_SETTING = "ViewSetting", *UI_EVENT_HANDLER = "UIEventHandler";
    enum class Event : int { OnClickLeftButton = 0, OnClickRightButton = 1 };
    using Handler = std::function<void(Event, const std::any&)>;
    struct ViewSetting {
        std::string Title, PopupText;
        std::optional<std::string> LeftButtonLabel, RightButtonLabel; // absent: no such button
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
