#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

#include <functional>

class CommonButton;
class CommonSlot;
class Kit2dSprite;
class OrvaneUIEffect;

/// The animation of a successful improvement: a tail flies from each material to the target, which flashes. During the
/// animation, the slots are in front of the darkened screen. Open it with EffectWindows::CreateUpgradeUI.
class UpgradeUIEffect : public OrvaneUIControl {
public:
    enum class eUpgradeFXStyle : int {
        Target_FX_BLUE = 0, Material_FX_BLUE = 1, Target_FX_YELLOW = 2, Material_FX_YELLOW = 3, Target_FX = 4,
    };
    using OrvaneUIControl::Init;
    /// `OnAction` is called once, when the animation ends or the player skips it.
    void Init(Ref<SceneObject> target, const std::vector<Ref<CommonSlot>>& mate, int mateCnt, eUpgradeFXStyle style,
              std::function<void()> OnAction);
    void Init(Ref<SceneObject> target, std::function<void()> OnAction);

    void Close() override;
    void NameFields(Fields& f) override;
    void OnDestroy() override;

private:
    void Begin(Ref<SceneObject> target, std::function<void()> OnAction);
    void SendTail(CommonSlot& material, eUpgradeFXStyle style);
    void Explode(eUpgradeFXStyle style);
    void Lift(Ref<SceneObject> slot, OrvaneUIEffect& to);
    void PutBack();
    Routine FadeIn(float duration);

    Ref<Kit2dSprite> background;
    Ref<OrvaneUIEffect> targetFX, materialFX; // materialFX is copied for each material
    std::function<void()> OnFXEndEvent;
    struct Lifted {
        Ref<SceneObject> slot;
        float depth;
    };
    std::vector<Lifted> lifted;
    std::vector<Ref<CommonButton>> blocked;
};
