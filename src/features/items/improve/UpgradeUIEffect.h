#pragma once
#include "ground/ui/framework/windows/OrvaneUIControl.h"

#include <functional>

class CommonButton;
class CommonSlot;
class Kit2dSprite;
class OrvaneUIEffect;

/// The show of a successful improvement: a tail flies from each material into the target, which flashes. The slots come
/// in front of the darkening screen for it. Open it with EffectWindows::CreateUpgradeUI.
class UpgradeUIEffect : public OrvaneUIControl {
public:
    enum class eUpgradeFXStyle : int {
        Target_FX_BLUE = 0, Material_FX_BLUE = 1, Target_FX_YELLOW = 2, Material_FX_YELLOW = 3, Target_FX = 4,
    };
    using OrvaneUIControl::Init;
    /// The action runs once, at the end of the show or when the player ends it early.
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
    Ref<OrvaneUIEffect> targetFX, materialFX; // each material has a copy of the second
    std::function<void()> OnFXEndEvent;
    struct Lifted {
        Ref<SceneObject> slot;
        float depth;
    };
    std::vector<Lifted> lifted;
    std::vector<Ref<CommonButton>> blocked;
};
