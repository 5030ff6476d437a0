#pragma once
#include "engine/Pending.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class CommonSlot;

/// Draws the materials of an upgrade into its target.
class UpgradeUIEffect : public OrvaneUIControl {
public:
    static bool IsUIShowing() { return PENDING("the show of an upgrade", false); }
    enum class eUpgradeFXStyle : int {
        Target_FX_BLUE = 0, Material_FX_BLUE = 1, Target_FX_YELLOW = 2, Material_FX_YELLOW = 3, Target_FX = 4,
    };
    using OrvaneUIControl::Init;
    void Init(Ref<SceneObject> target, const std::vector<Ref<CommonSlot>>& mate, int mateCnt, eUpgradeFXStyle style,
              std::function<void()> OnAction) {
        PENDING("the show of an upgrade");
    }
    void Init(Ref<SceneObject> target, std::function<void()> OnAction) { PENDING("the show of an upgrade"); }
};
