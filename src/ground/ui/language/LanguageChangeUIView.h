#pragma once
#include "engine/Component.h"
#include "ground/data/texts/LanguageSetting.h"

class CommonTextLayout;
class Kit2dSprite;
class Kit2dUIItem;

/// An entry in the list of languages.
class LanguageChangeComponent : public Component {
public:
    using Handler = std::function<void(const Language*)>;
    Ref<CommonTextLayout> text;
    Ref<Kit2dUIItem> btn;
    Ref<Kit2dSprite> sprite;
    int index = 0;

    void Init(LanguageSetting::LanguageViewData data, int index, Handler handler);
    void BtnHandler();
    static bool IsCurrentLanguage(const Language* language);
    void NameFields(Fields& f) override;

private:
    LanguageSetting::LanguageViewData data;
    Handler handler;
};

/// The list of languages in the settings window.
class LanguageChangeUIView : public Component {
public:
    Ref<SceneObject> trHoler; // parent of the entries
    Ref<LanguageChangeComponent> template_;
    Ref<Kit2dUIItem> closeBtn;
    std::vector<Ref<LanguageChangeComponent>> componentList;

    /// Adds an entry for each language. Choosing one calls the handler.
    void Init(const std::vector<LanguageSetting::LanguageViewData>& languageList,
              const LanguageChangeComponent::Handler& handler, std::function<void()> closeHandler);
    void CloseHandler();
    void NameFields(Fields& f) override;

private:
    std::function<void()> closeHandler;
};
