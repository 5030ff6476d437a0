#include "sample/services/SampleSheet.h"

#include "engine/Json.h"
#include "engine/Layers.h"
#include "engine/Resources.h"
#include "engine/Template.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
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

Ref<SceneObject> SampleSheet::Open(const std::string& title, const std::string& text,
                                   const std::vector<Choice>& choices) {
    const auto sheet = OpenInFront(Json::Parse(R"({
        "like": "Kit/Popup", "$width": 420, "change": {"CloseButton": null}, "children": {
            "Text": {"like": "Kit/Text", "$width": 380, "Label": {"text": "-"}},
            "Choices": {"like": "Kit/Row"}
        }})"));
    Write(*sheet, "Title", title);
    Write(*sheet, "Text", text);
    NetworkManager::Instance()->OnRestartApp.Add(sheet.Get(), [sheet] { Destroy(sheet); });
    const auto take = [sheet](const Choice& choice) {
        Destroy(sheet);
        if (choice.second) choice.second();
    };
    const auto keys = AndroidBackButtonManager::Instance();
    const int key = keys->Add(0, [take, last = choices.back()] {
        take(last);
        return true;
    });
    const auto row = sheet->Find("Panel/Sheet/Body/Choices");
    for (const Choice& choice : choices) {
        const auto button = Instantiate(Resources::Load<SceneObject>("Kit/Button"), row);
        button->name = choice.first;
        button->Get<CommonButton>()->SetText(choice.first);
        button->Get<CommonButton>()->Init(nullptr, [take, choice, keys, key] {
            keys->TryRemove(key);
            take(choice);
        });
    }
    return sheet;
}
