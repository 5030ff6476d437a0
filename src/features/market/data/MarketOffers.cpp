/*
 * Reads the market's offers and the player's own listings from server records. Offers of items and
 * pets hold many of their values packed as bytes, so the order of the reads must match the order
 * of the bytes; other values are read by key. The table data for an item or pet on offer is looked
 * up by ID on request, while one of the player's own listings looks up its name and slot view at
 * once.
 */
#include "features/market/data/MarketOffers.h"

#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/net/wire/RecordReader.h"
#include "user/slots/BasicFurniture.h"
#include "user/slots/ItemSlotShowableData.h"
#include "user/slots/PetProfileSlot.h"

static constexpr int SocketEnchants = 3037;

ProductItemData::ProductItemData(const GSObject& offer) : record(std::make_shared<GSObject>(offer)) {
    record->PutByte("f", 1); // everything on the market is tradable
    const RecordReader read("an item's offer", offer);
    auto core = read.Bytes("0");
    core(itemNo)(itemID)(size).Skip(1);
    // Three bytes each, and the list may end early: 6 bytes hold two options, and options without
    // bytes keep their defaults.
    for (Option& option : options)
        if (core.Has(3)) core(option.type)(option.value);
    read("1", expPoint)("3", grindingCnt)("4", grindingVal)("sg", sellPrice)("se", seq);
    // The feature decides the format of "2": a plain number without it, or bytes with it, which
    // hold puzzle first and then a level and an accumulation per socket.
    if (!CustomConfig::FeatureOptions()->ContainFeature(SocketEnchants)) {
        read("2", puzzle);
        return;
    }
    if (!read.Has("2")) return;
    auto sockets = read.Bytes("2");
    sockets(puzzle);
    for (PuzzleEnchantInfo& socket : PuzzleEnchantInfos) {
        socket.Level = sockets.Next<uint8_t>();
        sockets(socket.Accumulation);
    }
}

const ItemGameData* ProductItemData::itemData() const { return ItemDataManager::Instance()->GetItemData(itemID); }

ProductPetData::ProductPetData(const GSObject& record) {
    const RecordReader read("a pet's offer", record);
    auto core = read.Bytes("0");
    core.Skip(8); // skips the serial number
    core(petID)(skillID)(skillExp)(petExp)(attrStone)(skillDmgVal);
    // Here the attack value comes before the item's ID. Without "1", the attached values keep
    // their defaults.
    if (read.Has("1")) read.Bytes("1")(attachedItemAttackVal)(attachedItemID)(attachedItemOptionType)(attachedItemVal);
    read("sg", sellPrice)("se", seq);
}

const PetGameData* ProductPetData::petData() const { return PetDataManager::Instance()->GetPetDataByID(petID); }

ProductFurniData::ProductFurniData(const GSObject& record) {
    RecordReader("a piece of furniture's offer", record)("1", seq)("2", furniNo)("3", furniID)("4", furniAppearID)(
        "5", sellPrice);
}

MyProductData::MyProductData(const GSObject& record) {
    const RecordReader read("an own listing", record);
    read("1", seq)("3", itemID)("4", itemType)("5", sellPrice);
    status = E_SELL_STATUS{read.Get<uint8_t>("6")};
    // Milliseconds become whole seconds, so 90500 gives 90.
    itemRemainTime = read.Get<int64_t>("t") / 1000;
    // itemRemainTime is only right when the reply is read; this point in time stays right later.
    expirationTime = ServerTime().AddSeconds(static_cast<double>(itemRemainTime));
    switch (E_GIFT_TYPE{itemType}) {
    case E_GIFT_TYPE::ITEM:
        if (const ItemGameData* item = ItemDataManager::Instance()->GetItemData(itemID)) {
            // "s" is read only for stacks; for other items, -1 is passed in place of a count.
            const bool isStack = item->m_nMaxCount >= 2;
            if (isStack) itemCount = static_cast<int16_t>(read.Get<int>("s"));
            Name = item->m_strName;
            SlotData = std::make_shared<ItemSlotShowableData>(*item, true, isStack ? itemCount : -1);
        }
        return;
    case E_GIFT_TYPE::PET:
        if (const PetGameData* pet = PetDataManager::Instance()->GetPetDataByID(itemID)) {
            Name = pet->m_strName;
            SlotData = std::make_shared<PetProfileSlot>(*pet, true);
        }
        return;
    case E_GIFT_TYPE::FURNI_ITEM:
        if (const FurniData* furniture = HousingDataManager::Instance()->GetFurniDataByID(itemID)) {
            Name = furniture->furni_name();
            SlotData = std::make_shared<BasicFurniture>(*furniture, false, true);
        }
        return;
    default: return;
    }
}
