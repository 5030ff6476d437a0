#include "ground/ui/widgets/popups/SimpleTextListPopupUI.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(SimpleTextListPopupUI);

void SimpleTextListPopupUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("titleText", titleText);
    f("popupText", popupText);
    f("textInstance", textInstance);
    f("leftButtonLabel", leftButtonLabel);
    f("rightButtonLabel", rightButtonLabel);
    f.Action("Left", &SimpleTextListPopupUI::OnClickLeft);
    f.Action("Right", &SimpleTextListPopupUI::OnClickRight);
}

static void ShowButton(CustomTextMesh& label, const std::optional<std::string>& caption) {
    if (caption) label.SetText(*caption);
    label.Object().Parent()->SetActive(caption.has_value());
}

void SimpleTextListPopupUI::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<CreateData>(data);
    const auto setting = request.GetValue<ViewSetting>(VIEW_SETTING);
    uiEventHandler = request.Get<Handler>(UI_EVENT_HANDLER);
    titleText->SetText(setting.Title);
    popupText->SetText(setting.PopupText);
    ShowButton(*leftButtonLabel, setting.LeftButtonLabel);
    ShowButton(*rightButtonLabel, setting.RightButtonLabel);

    for (const auto& row : std::exchange(rows, {})) DestroyNow(Ref(&row->Object()));
    for (const std::string& line : setting.Contents) {
        rows.push_back(Instantiate(textInstance, textInstance->Object().Parent()));
        rows.back()->SetText(line);
        rows.back()->Object().SetActive(true);
    }
}

void SimpleTextListPopupUI::Answer(Event event) {
    if (const Handler tell = std::exchange(uiEventHandler, {})) tell(event, {});
    Close();
}
