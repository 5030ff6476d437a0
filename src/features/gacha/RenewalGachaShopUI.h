#pragma once
#include "features/gacha/GachaResultUI.h"

/// The draw shop with the capsule machine.
class RenewalGachaShopUI : public OrvaneUIControl {
public:
    using Targets = GachaResultUI::Targets;
    static Targets GetPetTargets(const std::vector<int>& ids) { return PENDING("the capsule machine", Targets()); }
    static Targets GetItemTargets(const std::vector<int>& ids) { return PENDING("the capsule machine", Targets()); }
};
