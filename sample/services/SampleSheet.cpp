#include "sample/services/SampleSheet.h"

#include "engine/Json.h"
#include "engine/Layers.h"
#include "engine/Resources.h"
#include "engine/Template.h"
#include "ground/core/edition/Language.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

static constexpr float Depth = -1100; // in front of every window

std::string SampleSheet::InPlayersLanguage(const std::string& english) {
    static const std::map<std::string, std::string> korean{
        {"Cancel", "취소"},
        {"Close", "닫기"},
        {"How can we help?", "무엇을 도와드릴까요?"},
        {"No money is taken.", "실제로 결제되지 않습니다."},
        {"Pay", "결제"},
        {"Post", "올리기"},
        {"Sample advert", "샘플 광고"},
        {"Sample browser", "샘플 브라우저"},
        {"Sample forum", "샘플 게시판"},
        {"Sample messenger", "샘플 메신저"},
        {"Sample publisher", "샘플 퍼블리셔"},
        {"Sample store", "샘플 스토어"},
        {"Sign out", "로그아웃"},
        {"Thank you for watching", "시청해 주셔서 감사합니다"},
        {"Who is playing?", "누가 플레이하나요?"},
        {"Willow soap. It floats.", "버들 비누. 물에 떠요."},
    };
    const auto found = korean.find(english);
    const bool isKorean = UserGameSettings::LanguageSetting() == Language::KOREAN->Key;
    return isKorean && found != korean.end() ? found->second : english;
}

Ref<SceneObject> SampleSheet::OpenInFront(const Json& layout) {
    const auto sheet = Instantiate(Ref(BuildTemplate(layout, "SampleSheet")), OrvaneUIManager::Instance()->uiRoot);
    sheet->SetLocalPosition({0, 0, Depth});
    sheet->SetLayerOfTree(Layers::ByName("UI"));
    return sheet;
}

void SampleSheet::Write(SceneObject& sheet, std::string_view node, const std::string& text) {
    for (const auto& each : sheet.GetAllInChildren<CustomTextMesh>())
        if (each->Object().name == node) each->SetText(InPlayersLanguage(text));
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
        button->Get<CommonButton>()->SetText(InPlayersLanguage(choice.first));
        button->Get<CommonButton>()->Init(nullptr, [take, choice, keys, key] {
            keys->TryRemove(key);
            take(choice);
        });
    }
    return sheet;
}
