#pragma once
#include "features/market/data/ExchangePages.h"
#include "ground/core/ValueSets.h"

/// A kind of goods within a category, as the search sends it.
struct ISubTypeData {
    JobBaseType jobType;
    uint8_t subType;
    const char* spriteName;
    int label; // a text
};

/// One of the six categories in which the market sorts its goods.
struct CategoryHandle {
    static constexpr uint8_t EverySubType = FirstSearchMetaData::EverySubType;
    static constexpr uint8_t OtherItems = 29; // the one subtype of a category without any

    int index = 0;
    int name = 0;         // a text
    uint8_t ItemType = 0; // an E_GIFT_TYPE
    E_ITEM_DETAIL_TYPE CategoryType{};
    bool needLevelLimitaion = false; // its goods can be narrowed to those that the player may use
    std::vector<ISubTypeData> subTypes;

    bool ContainSubType(uint8_t subType) const;
    const ISubTypeData* Find(uint8_t subType) const; // null if it lists none

    /// All six. What the player's own job carries comes first.
    static std::vector<CategoryHandle> GetAll(JobBaseType job);
};
