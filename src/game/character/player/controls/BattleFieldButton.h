#pragma once
#include "game/character/player/controls/HighlightedView.h"
#include "ground/core/NamedEnum.h"

#include <span>

NAMED_ENUM(BattlefieldButtonTag, int, JumpBtn = 0, AttackBtn = 1, SkillBtn1 = 2, SkillBtn2 = 3, SkillBtn3 = 4)

/// Highlights a button of the controls.
class BattleFieldButton : public HighlightedView {
public:
    BattlefieldButtonTag btnTag{};

    void ShowHighlightEffect(bool isOn) { isOn ? StartHighlightButtonEffect() : ClearHighlightButtonEffect(); }
    // These two functions do nothing if the template lacks one of the highlight's effects.
    void StartHighlightButtonEffect();
    void ClearHighlightButtonEffect();
    void ClearStartHighlightEffect();
    void ShowOnlyMaintainHighlightEffect(bool isOn);
    void ClearAll() { TurnOffHighlighting(); }

    void NameFields(Fields& f) override;

private:
    bool HasEffects() const { return StartHighlightEffect && MaintainHighlightEffect && MaintainHighlightEffectJpn; }
};

namespace CustomUtils {
Ref<BattleFieldButton> Find(std::span<const Ref<BattleFieldButton>> buttons, BattlefieldButtonTag tag);
}
