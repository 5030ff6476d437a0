#include "features/gacha/draws/Prizes.h"

#include "game/Window.h"
#include "game/friends/FriendManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "user/account/Balance.h"
#include "user/account/CostumeBookService.h"
#include "user/badges/InducingObject.h"
#include "user/goods/Currency.h"
#include "user/items/UserItemData.h"

using enum E_GIFT_TYPE;

static E_GIFT_TYPE KindOf(const RecordReader& read) { return E_GIFT_TYPE{read.Get<uint8_t>("1")}; }

std::optional<Prizes> Prizes::OfPaid(const Record& reply) {
    const RecordReader read("draw", *reply);
    if (!read.Has("1")) return {};
    return Prizes{read.Objects("1"), read.Or<Record>("2", {}), read.Or<Record>("bn", {})};
}

std::optional<Prizes> Prizes::OfFree(const Record& reply) {
    const RecordReader read("free draw", *reply);
    if (!read.Has("11")) return {};
    return Prizes{{}, read.Get<Record>("11"), read.Or<Record>("bn", {})};
}

// Adding prizes to the account.

static int Take(const Record& goods) {
    return goods && AccountDataManager::GainGoods(goods)->GetOrvaneGoodsType() == MAIL;
}

/// For a currency, the reply contains only the increase.
static int TakeBonus(const Record& bonus) {
    if (!bonus) return 0;
    const RecordReader read("bonus", *bonus);
    const auto account = AccountDataManager::Instance();
    const auto friends = FriendManager::Instance();
    switch (KindOf(read)) {
    case ITEM:
    case PET: return Take(bonus);
    case DIA:
        if (const int gain = read.Get<int>("d"); gain > 0)
            AccountDataManager::GainGoods(std::make_shared<DiaGoods>(int64_t{account->FreeDia()} + gain, gain));
        break;
    case MILEAGE: account->SetMileage(Sum(account->Mileage(), read.Get<int>("mi"))); break;
    case BUDDY_POINT: friends->SetFriendPoint(Sum(friends->FriendPoint(), read.Get<int>("b"))); break;
    case GOLD: GainGold(read.Get<int>("e")); break;
    default: break;
    }
    return 0;
}

int Prizes::TakeAll() const {
    int mailed = 0;
    for (const Record& each : goods) mailed += Take(each);
    mailed += Take(additional);
    return mailed + TakeBonus(bonus);
}

int Prizes::TakeFree() const {
    const RecordReader read("free draw", *additional);
    const bool isMailed = read.Has("m");
    if (!isMailed) {
        AccountDataManager::GainGoods(additional);
        if (KindOf(read) == ITEM) InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::ITEM);
        if (KindOf(read) == PET) InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::PET);
    }
    return isMailed + TakeBonus(bonus);
}

// Reading prizes.

/// For goods sent by mail, the reply contains only the id.
std::optional<GiftData> GiftIn(const GSObject& row) {
    const RecordReader read("goods", row);
    const E_GIFT_TYPE kind = KindOf(read);
    const bool isMailed = read.Has("m");
    switch (kind) {
    case ITEM: {
        if (isMailed) return GiftData(kind, read.Get<int>("5"), 1);
        const UserItemData gained(read.Get<Record>("5"));
        const auto owned = OwnData().CharItemInfo.GetUserItemByTempKey(gained.m_nNo);
        return GiftData(kind, gained.m_nItemId(), owned ? owned->Increase : 1);
    }
    case PET: return GiftData(kind, read.Get<int>("2"), 1);
    case FURNI_ITEM: return GiftData(kind, isMailed ? read.Get<int>("8") : read.Get<Record>("8")->GetShort("3"), 1);
    case HP_POTION: return GiftData(kind, 0, read.Get<int16_t>("5"));
    case DIA:
    case BLUE_DIA:
    case MILEAGE:
    case GOLD:
    case BUDDY_POINT: return GiftData(kind, 0, read.Get<int>("6"));
    default: return {};
    }
}

// Cards.

static std::optional<GachaResultUITarget> ItemTarget(const RecordReader& read, bool isBonus, bool useTierMode) {
    const ItemGameData* item = nullptr;
    int count = 1;
    if (read.Has("m")) {
        const int id = read.Get<int>("5");
        item = id < 1 ? nullptr : ItemDataManager::Instance()->GetItemData(id);
    } else if (const auto owned = read.Or<Record>("5", {})) {
        const UserItemData gained(owned);
        item = gained.m_Data;
        count = gained.Pieces();
    }
    if (!item) return {};
    const bool isAwaited = CostumeBookService::IsListeningAlarmFromCostume(item->m_nItemAppear, item->m_eItemBaseType);
    return GachaResultUITarget(*item, read.Or<int>("55", count), isBonus, isAwaited, useTierMode);
}

std::optional<GachaResultUITarget> GetTarget(const Record& goods, bool isBonus, bool useTierMode) {
    if (!goods) return {};
    const RecordReader read("prize", *goods);
    const auto currency = [&](const char* amount) {
        return GachaResultUITarget(read.Get<uint8_t>("1"), read.Get<int>(amount), isBonus, useTierMode);
    };
    switch (KindOf(read)) {
    case ITEM: return ItemTarget(read, isBonus, useTierMode);
    case PET: {
        const int id = read.Get<int>("2");
        const PetGameData* pet = id < 1 ? nullptr : PetDataManager::Instance()->GetPetDataByID(id);
        if (!pet) return {};
        return GachaResultUITarget(*pet, isBonus, useTierMode);
    }
    case DIA: return currency("d");
    case MILEAGE: return currency("mi");
    case BUDDY_POINT: return currency("b");
    case GOLD: return currency("e");
    default: return {};
    }
}

/// For mailed goods, the flag is set if it is present at all.
bool GetTradable(const Record& goods) {
    if (!goods) return false;
    const RecordReader read("prize", *goods);
    const E_GIFT_TYPE kind = KindOf(read);
    if (kind != ITEM && kind != PET) return false;
    if (read.Has("m")) return read.Has("f");
    if (kind == PET) return read.Get<uint8_t>("f") != 0;
    const auto item = read.Or<Record>("5", {});
    return item && RecordReader("prize", *item).Get<uint8_t>("f") != 0;
}

Prizes::Shown Prizes::Cards(bool useTierMode) const {
    Shown shown;
    const auto add = [&](const Record& each, bool isBonus) {
        const auto target = GetTarget(each, isBonus, useTierMode);
        if (!target) return;
        shown.targets.push_back(*target);
        shown.isTradables.push_back(GetTradable(each));
    };
    for (const Record& each : goods) add(each, false);
    add(additional, false);
    add(bonus, true);
    return shown;
}
