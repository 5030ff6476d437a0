#include "sample/server/housing/House.h"

#include "ground/data/tables/housing/HousingDataManager.h"
#include "sample/server/Basis.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/account/Pay.h"

using enum E_GIFT_TYPE;

namespace {
struct Serials {
    int64_t last = 7'000'000'000; // more than 32 bits, to reveal clients that cut off the rest
};
} // namespace

static const FurniData& KindOf(int id) {
    const FurniData* kind = SampleTable<&FurniData::furni_id>().Find(id);
    if (!kind) throw Refused{ResultCode::NOT_EXISTS};
    return *kind;
}

House& House::Of(User& user) { return user.account->Of<House>(); }

bool House::Furniture::HasRow() const { return !id || SampleTable<&FurniData::furni_id>().Find(id); }
const FurniData& House::Furniture::Kind() const { return KindOf(id); }

Record House::Furniture::Record() const {
    return Keys({{"1", serial}, {"2", uint8_t{isPlaced}}, {"3", id}, {"5", tradable}});
}

House::Furniture& House::Piece(int64_t serial) {
    for (Furniture& piece : furniture)
        if (piece.serial == serial) return piece;
    throw Refused{ResultCode::NOT_EXISTS};
}

House::Furniture& House::Give(World& world, int id) {
    Furniture& piece = furniture.emplace_back();
    piece.serial = ++world.Of<Serials>().last;
    piece.id = static_cast<int16_t>(KindOf(id).furni_id);
    return piece;
}

void House::Furnish(World& world, std::span<const Spot> pieces) {
    for (const Spot& spot : pieces) {
        Furniture& piece = Give(world, spot.id);
        piece.isPlaced = true;
        piece.x = static_cast<int16_t>(spot.x);
        piece.y = static_cast<int16_t>(spot.y);
        piece.layer = static_cast<uint8_t>(spot.layer);
    }
}

int House::FreeSlots() const {
    return Basis(BasisType::FURNI_INVEN_DEFAULT_SLOT) + extraSlots - static_cast<int>(furniture.size());
}

const HouseGradeData& House::Grade() const { return *SampleTable<&HouseGradeData::house_grade>().Find(grade); }

int House::DecoPoints() {
    int points = 0;
    for (const Furniture& piece : furniture) points += piece.isPlaced ? piece.Kind().furni_point : 0;
    highestDeco = std::max(highestDeco, points);
    return points;
}

int House::Option() {
    const int points = DecoPoints();
    const HouseOptionData* reached = nullptr;
    for (const HouseOptionData& option : SampleTable<&HouseOptionData::house_opt_id>().Rows())
        if (option.furni_point <= points && (!reached || reached->furni_point < option.furni_point)) reached = &option;
    return IsBought() && reached ? reached->house_opt_id : 0;
}

/// Weeks start on Monday in UTC+9.
uint8_t& House::LikesGiven(long long now) {
    constexpr long long hour = 3'600'000, day = 24 * hour, firstMonday = 3; // 1970-01-01 was a Thursday
    const long long week = ((now + 9 * hour) / day + firstMonday) / 7;
    if (std::exchange(likesWeek, week) != week) likesGiven = 0;
    return likesGiven;
}

/// Likes from before seasons were counted belong to the first season that is counted.
int& House::SeasonLikes(int season) {
    const int last = std::exchange(likesSeason, season);
    if (last != season) seasonLikes = last ? 0 : likes;
    return seasonLikes;
}

// What the client gets with its account data

ACCOUNT_BLOCK(House, WriteHouse) {
    House& house = House::Of(user);
    const int option = house.Option(); // also updates the deco points
    block.WriteInt(house.map);
    block.WriteInt(house.extraSlots);
    block.WriteByte(house.LikesGiven(user.world.Now()));
    block.WriteByte(0); // number of crops helped
    block.WriteInt(house.highestDeco);
    block.WriteInt(option);
}

static bool HasRoom(User& user, const GiftData&) {
    const House& house = House::Of(user);
    return house.IsBought() && house.FreeSlots() > 0;
}

static const Giving furniture(FURNI_ITEM, [](User& user, const GiftData& gift) {
    return Keys({{"1", static_cast<uint8_t>(FURNI_ITEM)}, {"8", House::Of(user).Give(user.world, gift.gift).Record()}});
}, HasRoom);
