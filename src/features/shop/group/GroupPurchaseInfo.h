#pragma once
#include "engine/DateTime.h"
#include "engine/net/GSObject.h"
#include "ground/data/tables/items/GiftData.h"

#include <limits>

struct PayType;

namespace GroupPurchase {

inline constexpr int NoLimit = std::numeric_limits<int>::max();

/// When NeedCount pieces are sold, every buyer gets a part of the price back.
struct DiscountPair {
    int NeedCount = 0, DiscountValue = 0;
    uint8_t DiscountPercent = 0;
};

/// A product of the group purchase.
struct ProductInfo {
    explicit ProductInfo(const Record& record);

    int ID = 0;
    uint8_t SortOrder = 0;
    const ::PayType* PayType = nullptr;
    int PayValue = 0;
    GiftData Product;
    int MaxSellCount = NoLimit, MaxSellCountPerUser = NoLimit;
    bool IsTradable = false;
    std::vector<DiscountPair> DiscountSteps; // up to five
    int ToTalSoldCount = 0, MyPurchaseCount = 0;

    std::string ProductName() const;
    int GetCurrentStep() const; // the highest step reached, or -1
    int CalculatePayback() const;
    bool CanBuyProduct(int wantCount) const;
    /// The value of a progress bar on which the steps are at equal distances.
    float Progress() const;
};

/// A season, as of the last reply.
struct SeasonInfo {
    int SeasonID = -1;
    DateTime EndTime; // in server time
    std::vector<ProductInfo> productInfos;
    bool IsValid() const;
};

} // namespace GroupPurchase
