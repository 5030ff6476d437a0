#pragma once
#include "features/gacha/show/GachaResultUI.h"

/// The draw shop with the capsule machine.
class RenewalGachaShopUI : public OrvaneUIControl {
public:
    using Targets = GachaResultUI::Targets;
    // Of plain gains; ids without a row are left out.
    static Targets GetPetTargets(const std::vector<int>& ids);
    static Targets GetItemTargets(const std::vector<int>& ids);
};
