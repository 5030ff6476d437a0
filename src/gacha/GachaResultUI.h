#pragma once
#include "engine/Pending.h"
#include "gacha/GachaShopService.h"
#include "ui/framework/windows/OrvaneUIControl.h"

class ISlotShowableData;

/// The capsule machine, giving out what was drawn.
class GachaResultUI : public OrvaneUIControl {
public:
    using Targets = std::vector<std::shared_ptr<ISlotShowableData>>;
    void ShowResult(const Targets& targets, const std::vector<bool>& isTradables, GachaShopService::GachaType type) {
        PENDING("the capsule machine");
    }
};
