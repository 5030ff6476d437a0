#pragma once
#include "features/market/data/ExchangePages.h"
#include "ground/core/ValueSets.h"

/// A subtype within a category, as sent with a search.
struct ISubTypeData {
    JobBaseType jobType;
    uint8_t subType;
    const char* spriteName;
    int label; // text id
};

/// One of the market's six categories.
struct CategoryHandle {
    static constexpr uint8_t EverySubType = FirstSearchMetaData::EverySubType;
    static constexpr uint8_t OtherItems = 29; // the only subtype of categories without subtypes

    int index = 0;
    int name = 0;         // text id
    uint8_t ItemType = 0; // an E_GIFT_TYPE
    E_ITEM_DETAIL_TYPE CategoryType{};
    bool needLevelLimitaion = false; // can be filtered by the hero's level
    std::vector<ISubTypeData> subTypes;

    bool ContainSubType(uint8_t subType) const;
    const ISubTypeData* Find(uint8_t subType) const; // null if the subtype isn't in this category

    /// All six categories. Subtypes for the player's own job come first.
    static std::vector<CategoryHandle> GetAll(JobBaseType job);
};
