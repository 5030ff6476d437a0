#pragma once
#include "engine/Pending.h"
#include "features/gacha/GachaShopService.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class ISlotShowableData;

/// The capsule machine, giving out what was drawn.
class GachaResultUI : public OrvaneUIControl {
public:
    using Targets = std::vector<std::shared_ptr<ISlotShowableData>>;
    void ShowResult(const Targets& targets, const std::vector<bool>& isTradables, GachaShopService::GachaType type) {
        PENDING("the capsule machine");
    }
};
