#pragma once
#include "engine/Vector.h"
#include "features/detail/CommonDetailEvent.h"
#include "features/market/data/MarketOffers.h"

class CommonDetailViewSetting;
struct CategoryHandle;

/// The contents of a row on the market: a picture and six texts. Empty texts are hidden.
struct IExchageUISlotItem {
    struct Words {
        std::string text;
        Color color{1, 1, 1, 1};
    };
    std::shared_ptr<ISlotShowableData> slot;
    std::string name;
    Words upperLeft, middleLeft, lowerLeft, upperRight, middleRight, lowerRight;
    std::string middleRightIcon;
    int minPrice = 0, maxPrice = 0; // limits set by the market
    virtual ~IExchageUISlotItem() = default;
};

/// A kind of thing, which may have many offers.
struct IGroupSlotItem : IExchageUISlotItem {
    static constexpr int MostBookMarks = 5;
    /// Returns null for goods that aren't in the tables.
    static std::shared_ptr<IGroupSlotItem> Make(const CategoryHandle& category, const GroupData& group,
                                                uint8_t subType);

    GroupData groupData;
    uint8_t SubType = 0;
    int RequireLevel = 0;

    /// Saves the bookmark on this device, and tells the player. Returns false if there are too many bookmarks.
    bool SetBookMark(bool value);
};

/// One player's offer.
struct IProductSlotItem : IExchageUISlotItem {
    // also null if not in the tables
    static std::shared_ptr<IProductSlotItem> Make(std::shared_ptr<IProductData> product);

    std::shared_ptr<IProductData> product;
    /// Opens the detail panel, whose button calls `detailEvent`.
    void ShowDetail(std::function<void(std::shared_ptr<IProductData>)> detailEvent) const;

private:
    std::function<void(const CommonDetailViewSetting&, CommonDetailHandler)> show;
};
