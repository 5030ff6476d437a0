#include "app/title/intro/UIToggleLanguage.h"

#include "app/title/intro/IntroUI.h"
#include "engine/Engine.h"
#include "engine/Fields.h"
#include "ground/core/edition/Language.h"
#include "ground/core/edition/Project.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(UIToggleLanguage);

void UIToggleLanguage::NameFields(Fields& f) {
    f("button", button);
    f("text", text);
}

void UIToggleLanguage::OnWake() {
    goButton = &button->Object();
    button->OnClick.Add(this, &UIToggleLanguage::OnClick);
}

void UIToggleLanguage::OnStart() {
    Localization::Add(this);
    languageList = Project::curProjectInfo()->GetLanguageList();
    HideButton();
    // Not in OnFrame, as the button that is hidden may be this object.
    if (languageList.size() > 1) Engine::OnFrameEnd().Add(this, &UIToggleLanguage::WatchTitle);
}

void UIToggleLanguage::WatchTitle() {
    const IntroUI::eStateType state = *IntroUI::IntroUIStateData::curUIStateType;
    if (std::exchange(seen, state) != state) OnChangeUIState(state);
}

void UIToggleLanguage::OnChangeUIState(IntroUI::eStateType state) {
    if (state != IntroUI::eStateType::MAIN_SCREEN) return HideButton();
    ShowButton();
    OnLocalize();
}

void UIToggleLanguage::SetButtonActive(bool active) { goButton->SetActive(active); }

void UIToggleLanguage::NextLanguage() {
    if (languageList.empty()) return;
    auto next = std::ranges::find(languageList, UserGameSettings::LanguageSetting());
    if (next == languageList.end() || ++next == languageList.end()) next = languageList.begin();
    if (*next == UserGameSettings::LanguageSetting()) return;
    // First marks the installed and loaded texts as being in the old language.
    OrvaneDataManager::Instance();
    LanguageDataManager::Instance()->ResetCurLanguage();
    LanguageDataManager::Instance()->Refresh();
    UserGameSettings::SetLanguageSetting(*next);
    UserGameSettings::SaveSettings(); // the phone may end the app without notice
}

void UIToggleLanguage::OnLocalize() {
    if (const Language* language = Language::GetByKey(UserGameSettings::LanguageSetting()))
        text->SetText(std::string(language->Value));
}
