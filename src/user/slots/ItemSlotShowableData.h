#pragma once
#include "user/slots/ISlotShowableData.h"

#include <any>

struct ItemGameData;

/// The set of icons that an item's is in.
std::shared_ptr<SpriteCollection> IconCollectionOf(const ItemGameData& item);
ISlotShowableData::Icon<int> IconOf(const ItemGameData& item);

/// A kind of item in a slot: what a shop sells, a draw gives or a set consists of.
class ItemSlotShowableData : public ISlotShowableData {
public:
    struct ViewSetting {
        bool showGrade = true;
        int itemCount = -1;              // -1: none
        int gradeOverride = 0;           // above 0: the tier to show by badge and frame, in place of the item's
        int backgroundGradeOverride = 0; // above 0: the same for the frame alone
    };
    explicit ItemSlotShowableData(const ItemGameData& data, bool showGrade = true, int itemCount = -1)
        : ItemSlotShowableData(data, ViewSetting{.showGrade = showGrade, .itemCount = itemCount}) {}
    ItemSlotShowableData(const ItemGameData& data, const ViewSetting& setting, std::any userCustomData = {})
        : Data(&data), UserCostomValue(std::move(userCustomData)), setting(setting) {}
    /// Null for null.
    static std::shared_ptr<ISlotShowableData> GetSlotData(const ItemGameData* data) { return GetSlotData(data, {}); }
    static std::shared_ptr<ISlotShowableData> GetSlotData(const ItemGameData* data, const ViewSetting& viewSetting,
                                                          std::any userCustomData = {});

    const ItemGameData* Data;
    std::any UserCostomValue; // leads the window from the slot back to its own data

    std::optional<std::string> GetBackgroundStyle() const override;
    std::string GetGradeStyle() const override;
    Icon<int> GetIconStyle() const override;
    TextStyle GetLowerRightTextStyle() const override;

private:
    ViewSetting setting;
};
