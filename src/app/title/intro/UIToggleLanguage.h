#pragma once
#include "engine/Component.h"
#include "ground/data/texts/Localization.h"

#include <optional>
#include <vector>

class CustomTextMesh;
class Kit2dUIItem;
enum class IntroStateType : int;

/// The button on the main screen that switches to the edition's next language. Only visible if there are several.
class UIToggleLanguage : public Component, public ILocalize {
public:
    Ref<Kit2dUIItem> button;
    Ref<CustomTextMesh> text;

    void OnClick() { NextLanguage(); }
    void NextLanguage();
    void ShowButton() { SetButtonActive(true); }
    void HideButton() { SetButtonActive(false); }
    void SetButtonActive(bool active);
    void OnChangeUIState(IntroStateType state);
    void OnLocalize() override;

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnStart() override;
    void OnDestroy() override { Localization::Remove(this); }

private:
    void WatchTitle();
    Ref<SceneObject> goButton;
    std::vector<int> languageList;
    std::optional<IntroStateType> seen;
};
