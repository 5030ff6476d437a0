#pragma once
#include "engine/DateTime.h"
#include "ground/data/tables/sets/E_GIFT_TYPE.h"
#include "user/items/ItemSockets.h"

#include <array>
#include <memory>
#include <string>

class GSObject;
class ISlotShowableData;
struct ItemGameData;
struct PetGameData;

// Plain data from the market's replies. Throws a FormatError if a record can't be read.

/// An offer on the market.
struct IProductData {
    virtual ~IProductData() = default;
    virtual E_GIFT_TYPE GetProductType() const = 0;
    int64_t seq = 0; // identifies the offer in a purchase
    int sellPrice = 0;
};

struct ProductItemData : IProductData {
    explicit ProductItemData(const GSObject& record);
    E_GIFT_TYPE GetProductType() const override { return E_GIFT_TYPE::ITEM; }
    const ItemGameData* itemData() const; // null if the item isn't in the table

    struct Option {
        int16_t type = 0;
        uint8_t value = 0;
    };
    std::shared_ptr<GSObject> record; // the item as the buyer will get it
    int64_t itemNo = 0;
    int itemID = 0;
    int16_t size = 0, expPoint = 0, puzzle = 0;
    std::array<Option, 4> options;
    uint8_t grindingVal = 0, grindingCnt = 0;
    std::array<PuzzleEnchantInfo, 3> PuzzleEnchantInfos; // set if the sockets are enchanted
};

struct ProductPetData : IProductData {
    ProductPetData() = default;
    explicit ProductPetData(const GSObject& record);
    E_GIFT_TYPE GetProductType() const override { return E_GIFT_TYPE::PET; }
    const PetGameData* petData() const;

    int16_t petID = 0, skillID = 0, skillExp = 0, petExp = 0;
    uint8_t attrStone = 0, skillDmgVal = 0;
    int16_t attachedItemID = 0, attachedItemAttackVal = 0, attachedItemOptionType = 0; // the pet's weapon
    uint8_t attachedItemVal = 0;
};

struct ProductFurniData : IProductData {
    explicit ProductFurniData(const GSObject& record);
    E_GIFT_TYPE GetProductType() const override { return E_GIFT_TYPE::FURNI_ITEM; }

    int64_t furniNo = 0;
    int16_t furniID = 0, furniAppearID = 0;
};

/// A group of offers for the same thing.
struct GroupData {
    int groupID = 0;
    uint8_t type = 0; // an E_GIFT_TYPE
    int productCount = 0;
    bool isBookMarked = false;
};

enum class E_SELL_STATUS : uint8_t { SELLING = 1, WAITING = 2, CALCULATE = 3, EXPIRATION = 4 };

/// Something that the player is selling or has sold. It has no picture or name if it isn't in the tables.
struct MyProductData {
    explicit MyProductData(const GSObject& record);

    std::shared_ptr<ISlotShowableData> SlotData;
    std::string Name;
    int64_t seq = 0;
    int itemID = 0;
    uint8_t itemType = 0;
    int sellPrice = 0;
    E_SELL_STATUS status{};
    int64_t itemRemainTime = 0; // in seconds
    DateTime expirationTime;    // in server time
    int16_t itemCount = 1;
};
