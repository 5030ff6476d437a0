#pragma once
#include "engine/Vector.h"
#include "features/detail/CommonDetailEvent.h"
#include "features/market/data/MarketOffers.h"

class CommonDetailViewSetting;
struct CategoryHandle;

/// What a row of the market shows: a picture, and texts in six places, of which an empty one is hidden.
struct IExchageUISlotItem {
    struct Words {
        std::string text;
        Color color{1, 1, 1, 1};
    };
    std::shared_ptr<ISlotShowableData> slot;
    std::string name;
    Words upperLeft, middleLeft, lowerLeft, upperRight, middleRight, lowerRight;
    std::string middleRightIcon;
    int minPrice = 0, maxPrice = 0; // that the market allows
    virtual ~IExchageUISlotItem() = default;
};

/// A kind of thing, of which there may be many offers.
struct IGroupSlotItem : IExchageUISlotItem {
    static constexpr int MostBookMarks = 5;
    /// Null for goods that the tables lack.
    static std::shared_ptr<IGroupSlotItem> Make(const CategoryHandle& category, const GroupData& group,
                                                uint8_t subType);

    GroupData groupData;
    uint8_t SubType = 0;
    int RequireLevel = 0;

    /// Kept on this device; the player is told. False when there are too many.
    bool SetBookMark(bool value);
};

/// One player's offer.
struct IProductSlotItem : IExchageUISlotItem {
    static std::shared_ptr<IProductSlotItem> Make(std::shared_ptr<IProductData> product); // null as above

    std::shared_ptr<IProductData> product;
    /// Opens the detail panel, whose button calls back.
    void ShowDetail(std::function<void(std::shared_ptr<IProductData>)> detailEvent) const;

private:
    std::function<void(const CommonDetailViewSetting&, CommonDetailHandler)> show;
};
