/*
 * Fills the language list and reports the player's choice. The view creates an entry from the
 * template for each language and gives them all the same handler; a click on an entry passes its
 * language to that handler. Saving or applying the choice is left to the handler.
 */
#include "ground/ui/language/LanguageChangeUIView.h"

#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/edition/Language.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/ui/framework/layout/MyUILayout.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(LanguageChangeComponent);
COMPONENT(LanguageChangeUIView);

void LanguageChangeComponent::NameFields(Fields& f) {
    f("text", text);
    f("btn", btn);
    f("sprite", sprite);
}

void LanguageChangeComponent::Init(LanguageSetting::LanguageViewData newData, int newIndex, Handler newHandler) {
    index = newIndex;
    data = std::move(newData);
    handler = std::move(newHandler);
    text->SetText(data.languageText);
    // A disabled language gets its own sprite even if it is the current one.
    if (data.enabled) sprite->SetSprite(IsCurrentLanguage(data.Language()) ? "c_window_249" : "c_window_248");
    else sprite->SetSprite("c_btn_22");
    // Init may run again on the same entry; removing first prevents a click from being handled
    // twice.
    btn->OnClick.Remove(this, &LanguageChangeComponent::BtnHandler);
    btn->OnClick.Add(this, &LanguageChangeComponent::BtnHandler);
}

void LanguageChangeComponent::BtnHandler() {
    // Disabled entries are subscribed to clicks too, so they are filtered out here, as are entries
    // without a language.
    if (data.enabled && data.Language() && handler) handler(data.Language());
}

bool LanguageChangeComponent::IsCurrentLanguage(const Language* language) {
    // A null language never counts as current.
    return language && language->Key == UserGameSettings::LanguageSetting();
}

void LanguageChangeUIView::NameFields(Fields& f) {
    f("trHoler", trHoler);
    f("template", template_);
    f("closeBtn", closeBtn);
}

void LanguageChangeUIView::Init(const std::vector<LanguageSetting::LanguageViewData>& languageList,
                                const LanguageChangeComponent::Handler& handler, std::function<void()> onClose) {
    closeHandler = std::move(onClose);
    closeBtn->OnClick.Remove(this, &LanguageChangeUIView::CloseHandler);
    closeBtn->OnClick.Add(this, &LanguageChangeUIView::CloseHandler);
    componentList.clear();
    for (const auto& data : languageList) {
        const auto entry = Instantiate(template_, trHoler);
        // The list's size before the entry is added serves as its index, so the first entry gets
        // 0.
        entry->Init(data, static_cast<int>(componentList.size()), handler);
        componentList.push_back(entry);
    }
    // Runs once after the loop, so that the layout takes in all the new entries. A holder without
    // a layout is left as it is.
    if (const auto layout = trHoler->Get<MyUILayout>()) layout->Refresh();
}

void LanguageChangeUIView::CloseHandler() {
    if (closeHandler) closeHandler();
}
