#include "game/character/player/controls/BattleFieldButton.h"

#include "engine/Fields.h"
#include "engine/SceneObject.h"

COMPONENT(BattleFieldButton);

void BattleFieldButton::StartHighlightButtonEffect() {
    if (HasEffects()) HighlightedView::ShowHighlightEffect();
}

void BattleFieldButton::ClearHighlightButtonEffect() {
    if (HasEffects()) TurnOffHighlighting();
}

void BattleFieldButton::ClearStartHighlightEffect() {
    if (StartHighlightEffect) StartHighlightEffect->SetActive(false);
}

void BattleFieldButton::ShowOnlyMaintainHighlightEffect(bool isOn) {
    isOn ? HighlightedView::ShowOnlyMaintainHighlightEffect() : TurnOffHighlighting();
}

void BattleFieldButton::NameFields(Fields& f) {
    HighlightedView::NameFields(f);
    f("btnTag", btnTag);
}

Ref<BattleFieldButton> CustomUtils::Find(std::span<const Ref<BattleFieldButton>> buttons, BattlefieldButtonTag tag) {
    for (const auto& button : buttons)
        if (button && button->btnTag == tag) return button;
    return nullptr;
}
