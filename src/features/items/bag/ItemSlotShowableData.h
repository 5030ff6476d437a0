#pragma once
#include "ground/ui/widgets/slots/ISlotShowableData.h"

struct ItemGameData;

/// The set of icons that an item's is in.
std::shared_ptr<SpriteCollection> IconCollectionOf(const ItemGameData& item);

/// A row of the item table in a slot: frame, badge and icon.
class ItemSlotShowableData : public ISlotShowableData {
public:
    explicit ItemSlotShowableData(const ItemGameData& item) : item(item) {}
    static std::shared_ptr<ISlotShowableData> GetSlotData(const ItemGameData* item); // null for null

    std::optional<std::string> GetBackgroundStyle() const override;
    std::string GetGradeStyle() const override;
    Icon<int> GetIconStyle() const override;

private:
    const ItemGameData& item;
};
