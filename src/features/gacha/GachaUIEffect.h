#pragma once
#include "engine/Pending.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class GSArray;

/// Opens what was drawn or found, one thing after the other.
class GachaUIEffect : public OrvaneUIControl {
public:
    enum class eGachaType : int { None = 0, Pet = 1, Item = 2, Treasure = 3, RandomBox = 4, PackageBox = 5, MAX = 6 };
    void Init_Pet(const std::vector<int>& petID, int additionalPetID, std::function<void()> afterWork) {
        PENDING("the show of drawn pets");
    }
    void Init_Item(const std::vector<int>& itemID, int additionalItemID, std::function<void()> afterWork) {
        PENDING("the show of drawn items");
    }
    void Init_Treasure(int exp, int gold, std::shared_ptr<GSArray> data, int customIcon, eGachaType type,
                       std::function<void()> afterWork, bool forceSkip) {
        PENDING("the show of a treasure");
    }
};
