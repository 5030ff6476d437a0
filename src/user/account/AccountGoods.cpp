#include "user/account/AccountDataManager.h"

#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "user/goods/Currency.h"
#include "user/goods/HpPotionGoods.h"
#include "user/goods/MailGoods.h"
#include "user/house/FurnitureInvenData.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"

namespace {

Goods Nothing() { return std::make_shared<NothingGoods>(); }
Goods Mailed(E_GIFT_TYPE kind, int id) { return std::make_shared<MailGoods>(GiftData(kind, id, 1)); }
E_GIFT_TYPE KindOf(const RecordReader& read) { return E_GIFT_TYPE{read.Get<uint8_t>("1")}; }

Goods GainedItem(const Record& record) { return std::make_shared<UserItemData>(record); }

Goods GainedPet(const RecordReader& read) {
    return std::make_shared<UserPetData>(0, read.Get<int>("2"), read.Get<int64_t>("3"), read.Get<uint8_t>("4"),
                                         read.Get<uint8_t>("f"));
}

Goods Potions(const RecordReader& read) {
    return std::make_shared<HpPotionGoods>(read.Get<int>("h1"), read.Get<int>("4"));
}

/// The record contains the increase, not the new balance.
Goods Diamonds(int increase, bool isPaid) {
    const auto account = AccountDataManager::Instance();
    if (isPaid) return std::make_shared<PaidDiaGoods>(int64_t{account->PaidDia()} + increase, increase);
    return std::make_shared<DiaGoods>(int64_t{account->FreeDia()} + increase, increase);
}

} // namespace

Goods AccountDataManager::ConvertGoods(const Record& record) {
    using enum E_GIFT_TYPE;
    if (!record) return Nothing();
    const RecordReader read("goods", *record);
    const bool isMailed = read.Has("m");
    switch (const E_GIFT_TYPE kind = KindOf(read)) {
    case ITEM:
        if (isMailed) return Mailed(kind, read.Get<int>("5"));
        if (const auto item = read.Or<Record>("5", {})) return GainedItem(item);
        OrvaneUIManager::DebugBreakPopup("FAIL : RECEIVE USER ITEM");
        return Nothing();
    case PET: return isMailed ? Mailed(kind, read.Get<int>("2")) : GainedPet(read);
    case FURNI_ITEM:
        if (isMailed) return Mailed(kind, read.Get<int>("8"));
        return ConvertExchangeGoods(read.Or<Record>("8", {}), static_cast<uint8_t>(kind));
    case HP_POTION: return Potions(read);
    case PET_TICKET:
    case ITEM_TICKET:
    case CHOICE_PET:
    case CHOICE_ITEM: return Mailed(kind, 0);
    case DIA: return Diamonds(read.Get<int>("6"), false);
    case REAL_CASH: return Diamonds(read.Get<int>("6"), KeepsPaidDiaApart());
    case MILEAGE:
    case GOLD:
    case BUDDY_POINT:
    case GUILD_COIN:
    case MORPH_SEED: return std::make_shared<Currency>(kind, read.Get<int>("7"), read.Get<int>("6"));
    case BLUE_DIA: return std::make_shared<BluDiaGoods>(read.Get<int64_t>("7"), read.Get<int>("6"));
    case SKILL_ENCHANTPOINT: return std::make_shared<SkillEnchantPointGoods>(read.Get<int>("7"), 0);
    default: return Nothing();
    }
}

Goods AccountDataManager::ConvertGoodsFromByteArray(const Record& record, E_GIFT_TYPE kind) {
    using enum E_GIFT_TYPE;
    if (record && kind == PET) return std::make_shared<UserPetData>(*record, E_PETDATA_INIT_TYPE::ReadByte);
    return record && kind == ITEM ? GainedItem(record) : Nothing();
}

Goods AccountDataManager::ConvertExchangeGoods(const Record& record, uint8_t itemKind) {
    using enum E_GIFT_TYPE;
    switch (record ? E_GIFT_TYPE{itemKind} : NOTHING) {
    case FURNI_ITEM: return std::make_shared<FurnitureInvenData>(*record);
    case PET: {
        const auto pet = std::make_shared<UserPetData>();
        pet->SetUserPetData(*record);
        return pet;
    }
    case ITEM: {
        const auto item = std::make_shared<UserItemData>();
        item->SetUserItemData(record);
        return item;
    }
    default: return Nothing();
    }
}

Goods AccountDataManager::ConvertMonsterReward(const Record& record) {
    using enum E_GIFT_TYPE;
    if (!record) return Nothing();
    const RecordReader read("drop", *record);
    if (read.Has("m")) return ConvertGoods(record); // the bag was full, so the item was mailed
    switch (KindOf(read)) {
    case HP_POTION: return Potions(read);
    case PET: return read.Has("2") ? GainedPet(read) : Nothing();
    case ITEM: return read.Has("5") ? GainedItem(read.Get<Record>("5")) : Nothing();
    default: return Nothing();
    }
}

Goods AccountDataManager::GainExchangeGoods(const Record& record, uint8_t itemKind, bool isNew) {
    return GainProcess(ConvertExchangeGoods(record, itemKind), isNew);
}

Goods AccountDataManager::GainProcess(Goods goods, bool isNew) {
    goods->OnGain(isNew);
    return goods;
}

Goods AccountDataManager::ReplaceGainedItem(const Goods& goods) { return goods->ReplaceGainedItem(); }
