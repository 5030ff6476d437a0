#include "sample/services/SampleSheet.h"

#include "engine/Json.h"
#include "engine/Layers.h"
#include "engine/Resources.h"
#include "engine/Template.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

static constexpr float Depth = -1100; // in front of every window

Ref<SceneObject> SampleSheet::OpenInFront(const Json& layout) {
    const auto sheet = Instantiate(Ref(BuildTemplate(layout, "SampleSheet")), OrvaneUIManager::Instance()->uiRoot);
    sheet->SetLocalPosition({0, 0, Depth});
    sheet->SetLayerOfTree(Layers::ByName("UI"));
    return sheet;
}

void SampleSheet::Write(SceneObject& sheet, std::string_view node, const std::string& text) {
    for (const auto& each : sheet.GetAllInChildren<CustomTextMesh>())
        if (each->Object().name == node) each->SetText(text);
}

Ref<SceneObject> SampleSheet::Open(const std::string& title, const std::string& text, const std::vector<Choice>& choices) {
    const auto sheet = OpenInFront(Json::Parse(R"({
        "like": "Kit/Popup", "$width": 420, "change": {"CloseButton": null}, "children": {
            "Text": {"like": "Kit/Text", "$width": 380, "Label": {"text": "-"}},
            "Choices": {"like": "Kit/Row"}
        }})"));
    Write(*sheet, "Title", title);
    Write(*sheet, "Text", text);
    const auto row = sheet->Find("Panel/Sheet/Body/Choices");
    for (const auto& [name, action] : choices) {
        const auto button = Instantiate(Resources::Load<SceneObject>("Kit/Button"), row);
        button->name = name;
        button->Get<CommonButton>()->SetText(name);
        button->Get<CommonButton>()->Init(nullptr, [sheet, action] {
            Destroy(sheet);
            if (action) action();
        });
    }
    return sheet;
}
