#pragma once
#include "engine/DataAsset.h"
#include "engine/DateTime.h"
#include "ground/core/ValueSets.h"
#include "ground/data/tables/sets/E_GIFT_TYPE.h"

#include <vector>

/// The prizes that the comet shop (ThirdGachaShopUI) advertises on its tabs, for each job.
class GachaPromotionItemSetting : public DataAsset {
public:
    NAMED_MEMBER_ENUM(ShopType, int, Basic = 12, Event1 = 80, Event2 = 81) // the tabs that can have adverts

    struct Element {
        E_GIFT_TYPE ElementType{};
        int ElementId = 0, ElementCount = 0;
        void NameFields(Fields& f);
    };
    struct PromotionElementPerJob {
        JobBaseType Job{};
        GachaPromotionItemSetting::ShopType ShopType{};
        std::vector<Element> MainItemList; // 2 or 3 items
        std::vector<Element> SubItemList;
        int64_t endDateTimeStamp = 0; // Unix time in seconds; 0 or less: never ends
        bool IsAlways() const { return endDateTimeStamp <= 0; }
        ::DateTime DateTime() const { return ::DateTime(1970, 1, 1).AddSeconds(static_cast<double>(endDateTimeStamp)); }
        void NameFields(Fields& f);
    };
    std::vector<PromotionElementPerJob> promotionItems;
    static Ref<GachaPromotionItemSetting> Instance(); // null if the asset bundles contain no such setting

    /// The first entry for that job and tab; null if there is none.
    const PromotionElementPerJob* Get(JobBaseType job, int shopTab) const;
    std::string ToString() const; // for the log
    void NameFields(Fields& f) override;
};
