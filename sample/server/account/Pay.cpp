#include "sample/server/account/Pay.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/sets/ItemType.h"
#include "sample/server/Basis.h"
#include "sample/server/account/CountItem.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Potions.h"
#include "sample/server/field/Room.h"

#include <stdexcept>

using enum E_GIFT_TYPE;

namespace {

struct Way {
    Giving::Give give;
    Giving::HasRoom hasRoom;
};
auto& Ways() {
    static std::map<E_GIFT_TYPE, Way> ways;
    return ways;
}
const Way& WayOf(const GiftData& gift) {
    const auto found = Ways().find(gift.Kind());
    if (found == Ways().end()) throw Refused{ResultCode::NOT_VALUE};
    return found->second;
}

const ItemData_DB& Kind(const GiftData& gift) {
    const auto* kind = SampleTable<&ItemData_DB::item_id>("ItemData").Find(gift.gift);
    if (!kind) throw Refused{ResultCode::NOT_EXISTS};
    return *kind;
}
int StackSize(const GiftData& gift) { return std::max<int>(Kind(gift).max_count, 1); }

bool FitsInBag(User& user, const GiftData& gift) {
    const OwnedCharacter& character = PlayedBy(user);
    return FreeBagSlots(character) > 0 || std::ranges::any_of(character.items, [&](const OwnedItem& stack) {
               return stack.id == gift.gift && stack.Pieces() + gift.item_count <= StackSize(gift);
           });
}
bool FitsWithPets(User& user, const GiftData&) { return FreePetSlots(Belongings::Of(user)) > 0; }

Record GiveItem(User& user, const GiftData& gift) {
    CountItem(user, gift.gift);
    return WireRecords::Gained(PlayedBy(user).Gain(user.world, gift.gift, static_cast<int16_t>(gift.item_count)));
}
Record GivePet(User& user, const GiftData& gift) {
    Happened(user, Deeds::PetGain);
    return WireRecords::Gained(Belongings::Of(user).GivePet(user.world, gift.gift));
}
Record GivePotions(User& user, const GiftData& gift) {
    OwnedCharacter& character = PlayedBy(user);
    character.potions += gift.item_count;
    const int untilNext = RefillPotions(user.world, character);
    return WireRecords::GainedPotions(gift.item_count, character.potions, untilNext);
}
Record Grow(auto& balance, const GiftData& gift) {
    return WireRecords::GainedCurrency(gift.Kind(), gift.item_count, balance += gift.item_count);
}
Record Post(User& user, const GiftData& gift) {
    SendLetter(user.world, *user.account, gift);
    return WireRecords::Mailed(gift.Kind(), gift.gift);
}
Record Keep(User& user, const GiftData& gift) {
    KeepInMail(user, gift);
    return WireRecords::Mailed(gift.Kind(), gift.gift);
}

const Giving ways[] = {
    {ITEM, GiveItem, FitsInBag},
    {COSTUME, [](User& user, const GiftData& gift) { return GiveItem(user, {ITEM, gift.gift, 1}); }, FitsInBag},
    {PET, GivePet, FitsWithPets},
    {HP_POTION, GivePotions},
    {GOLD, [](User& user, const GiftData& gift) {
         return WireRecords::GainedCurrency(gift.Kind(), gift.item_count, EarnGold(user, gift.item_count));
     }},
    {DIA, [](User& user, const GiftData& gift) { return Grow(Belongings::Of(user).freeDia, gift); }},
    {REAL_CASH, [](User& user, const GiftData& gift) { return Grow(Belongings::Of(user).paidDia, gift); }},
    {BLUE_DIA, [](User& user, const GiftData& gift) { return Grow(Belongings::Of(user).blueDia, gift); }},
    {MILEAGE, [](User& user, const GiftData& gift) { return Grow(Belongings::Of(user).mileage, gift); }},
    // Tickets can be exchanged only in the mailbox.
    {PET_TICKET, Post},
    {ITEM_TICKET, Post},
    {CHOICE_PET, Post},
    {CHOICE_ITEM, Post},
};

/// Splits a gift into stacks.
std::vector<GiftData> Parts(const GiftData& gift) {
    if (gift.Kind() != ITEM) return {gift};
    std::vector<GiftData> parts;
    for (int left = std::max(gift.item_count, 1); left > 0; left -= StackSize(gift)) {
        parts.push_back(gift);
        parts.back().item_count = std::min(left, StackSize(gift));
    }
    return parts;
}

} // namespace

Giving::Giving(E_GIFT_TYPE kind, Give give, HasRoom hasRoom) {
    if (!Ways().emplace(kind, Way{give, hasRoom}).second)
        throw std::logic_error("this kind of gift is given elsewhere");
}

void CountItem(User& user, int itemId) {
    const ItemType* type = ItemType::GetByKey(Kind({ITEM, itemId, 1}).item_type);
    // a pet's weapon doesn't count, although IsWeapon() is true for it
    if (type->Key == ItemBaseType::PET_EQUIP_ITEM) return;
    if (type->IsWeapon()) Happened(user, Deeds::WeaponGain);
    if (type->IsDefence()) Happened(user, Deeds::DefenceGain);
    if (type->IsAccessory()) Happened(user, Deeds::AccessoryGain);
}

int FreeBagSlots(const OwnedCharacter& character) {
    return Basis(BasisType::INVEN_DEFAULT_SLOT) + character.openedSlots - static_cast<int>(character.items.size());
}
int FreePetSlots(const Belongings& own) { return own.petSlots - static_cast<int>(own.pets.size()); }

void CheckRoom(User& user, const std::vector<GiftData>& gifts) {
    const auto items = std::ranges::count(gifts, ITEM, &GiftData::Kind);
    const auto pets = std::ranges::count(gifts, PET, &GiftData::Kind);
    if (items > 0 && items > FreeBagSlots(PlayedBy(user))) throw Refused{ResultCode::NOT_ENOUGH_INVENTORY};
    if (pets > 0 && pets > FreePetSlots(Belongings::Of(user))) throw Refused{ResultCode::NOT_ENOUGH_PET_INVENTORY};
}

bool HasRoomFor(User& user, const GiftData& gift) {
    const Way& way = WayOf(gift);
    const auto parts = Parts(gift);
    if (parts.size() > 1) return FreeBagSlots(PlayedBy(user)) >= std::ssize(parts);
    return !way.hasRoom || way.hasRoom(user, parts[0]);
}

std::shared_ptr<GSArray> Pay(User& user, const std::vector<GiftData>& gifts) {
    std::vector<GiftData> parts;
    for (const GiftData& gift : gifts) {
        WayOf(gift);
        for (GiftData& part : Parts(gift)) parts.push_back(std::move(part));
    }
    auto given = std::make_shared<GSArray>();
    for (const GiftData& part : parts) {
        const Way& way = WayOf(part);
        given->AddGSObject(!way.hasRoom || way.hasRoom(user, part) ? way.give(user, part) : Keep(user, part));
    }
    return given;
}
