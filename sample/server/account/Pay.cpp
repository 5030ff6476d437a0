#include "sample/server/account/Pay.h"

#include "sample/server/field/Room.h"

#include <stdexcept>

using enum E_GIFT_TYPE;

static constexpr int BagSlots = 40; // as in the table of basis values

static auto& Kinds() {
    static std::map<E_GIFT_TYPE, Giving::Give> kinds;
    return kinds;
}
Giving::Giving(E_GIFT_TYPE kind, Give give) {
    if (!Kinds().emplace(kind, give).second) throw std::logic_error("this kind of gift is given elsewhere");
}

static Record Grow(auto& balance, const GiftData& gift) {
    return WireRecords::GainedCurrency(gift.Kind(), gift.item_count, balance += gift.item_count);
}
static const Giving kinds[] = {
    {ITEM, [](User& user, const GiftData& gift) {
         return WireRecords::Gained(PlayedBy(user).Give(user.world, gift.gift, static_cast<int16_t>(gift.item_count)));
     }},
    {PET, [](User& user, const GiftData& gift) {
         return WireRecords::Gained(Belongings::Of(user).GivePet(user.world, gift.gift));
     }},
    {GOLD, [](User& user, const GiftData& gift) { return Grow(PlayedBy(user).gold, gift); }},
    {DIA, [](User& user, const GiftData& gift) { return Grow(Belongings::Of(user).freeDia, gift); }},
    {REAL_CASH, [](User& user, const GiftData& gift) { return Grow(Belongings::Of(user).paidDia, gift); }},
    {BLUE_DIA, [](User& user, const GiftData& gift) { return Grow(Belongings::Of(user).blueDia, gift); }},
    {MILEAGE, [](User& user, const GiftData& gift) { return Grow(Belongings::Of(user).mileage, gift); }},
};

std::shared_ptr<GSArray> Pay(User& user, const std::vector<GiftData>& gifts) {
    const OwnedCharacter& character = PlayedBy(user);
    const Belongings& own = Belongings::Of(user);
    const auto items = std::ranges::count(gifts, ITEM, &GiftData::Kind);
    const auto pets = std::ranges::count(gifts, PET, &GiftData::Kind);
    if (items > 0 && std::ssize(character.items) + items > BagSlots + character.openedSlots)
        throw Refused{ResultCode::NOT_ENOUGH_INVENTORY};
    if (pets > 0 && std::ssize(own.pets) + pets > own.petSlots) throw Refused{ResultCode::NOT_ENOUGH_PET_INVENTORY};
    for (const GiftData& gift : gifts)
        if (!Kinds().contains(gift.Kind())) throw Refused{ResultCode::NOT_VALUE};
    auto given = std::make_shared<GSArray>();
    for (const GiftData& gift : gifts) given->AddGSObject(Kinds().at(gift.Kind())(user, gift));
    return given;
}
