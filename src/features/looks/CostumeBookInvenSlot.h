#pragma once
#include "user/slots/ISlotShowableData.h"

#include <any>

struct ItemGameData;

/// A look of the costume book in a list of items.
class CostumeBookInvenSlot : public ISlotShowableData {
public:
    CostumeBookInvenSlot(const ItemGameData* item, bool isEquipped, std::any userCustomValue = {})
        : ItemData(item), UserCustomValue(std::move(userCustomValue)), isEquipped(isEquipped) {}
    const ItemGameData* const ItemData;
    std::any UserCustomValue; // free for the owner's use
    void SetEquip(bool flag) { isEquipped = flag; }

    bool Equals(const ISlotShowableData& other) const override {
        return typeid(*this) == typeid(other) && ItemData == static_cast<const CostumeBookInvenSlot&>(other).ItemData;
    }

    std::optional<std::string> GetBackgroundStyle() const override;
    Icon<int> GetIconStyle() const override;
    bool ShowDeco_Equiped() const override { return isEquipped; }

private:
    bool isEquipped;
};
