#pragma once
#include "user/slots/ISlotShowableData.h"

#include <any>

struct ItemGameData;

/// The collection that contains the item's icon.
std::shared_ptr<SpriteCollection> IconCollectionOf(const ItemGameData& item);
ISlotShowableData::Icon<int> IconOf(const ItemGameData& item);

/// A kind of item in a slot, for example in a shop, a draw or a set.
class ItemSlotShowableData : public ISlotShowableData {
public:
    struct ViewSetting {
        bool showGrade = true;
        int itemCount = -1;              // -1: not shown
        int gradeOverride = 0;           // above 0: replaces the grade of badge and frame
        int backgroundGradeOverride = 0; // above 0: replaces the grade of the frame only
    };
    explicit ItemSlotShowableData(const ItemGameData& data, bool showGrade = true, int itemCount = -1)
        : ItemSlotShowableData(data, ViewSetting{.showGrade = showGrade, .itemCount = itemCount}) {}
    ItemSlotShowableData(const ItemGameData& data, const ViewSetting& setting, std::any userCustomData = {})
        : Data(&data), UserCostomValue(std::move(userCustomData)), setting(setting) {}
    /// Returns null if `data` is null.
    static std::shared_ptr<ISlotShowableData> GetSlotData(const ItemGameData* data) { return GetSlotData(data, {}); }
    static std::shared_ptr<ISlotShowableData> GetSlotData(const ItemGameData* data, const ViewSetting& viewSetting,
                                                          std::any userCustomData = {});

    const ItemGameData* Data;
    std::any UserCostomValue; // links the slot to the window's own data

    std::optional<std::string> GetBackgroundStyle() const override;
    std::string GetGradeStyle() const override;
    Icon<int> GetIconStyle() const override;
    TextStyle GetLowerRightTextStyle() const override;

private:
    ViewSetting setting;
};
