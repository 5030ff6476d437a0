#include "ground/data/tables/housing/HousingDataManager.h"
#include "sample/server/Basis.h"
#include "sample/server/events/Happened.h"
#include "sample/server/field/Room.h"
#include "sample/server/housing/House.h"
#include "sample/server/pets/PetKinds.h"
#include "sample/server/shop/Charge.h"

#include <set>

// Upgrades of the house and its furniture, and the pets that help or train there

namespace {

// The values of an OwnedPet's cid while it is busy in the house.
enum Busy : int { InHouseUpgrade = -1, InFurnitureUpgrade = -2, PlaysInHouse = -3 };

House& Bought(User& user) {
    House& house = House::Of(user);
    if (!house.IsBought()) throw Refused{ResultCode::NOTHING_HOUSE};
    return house;
}

/// The price of an upgrade: gold, materials, and the total grade of the pets that help.
struct Cost {
    int gold, petGrades;
    std::vector<int> items, counts;
};

/// Takes items from the stacks that the player has chosen, in that order, like the client.
void Take(OwnedCharacter& character, const std::vector<int64_t>& stacks, int item, int count) {
    for (const int64_t serial : stacks) {
        const auto stack = std::ranges::find(character.items, serial, &OwnedItem::serial);
        if (stack == character.items.end() || stack->id != item) continue;
        const int taken = std::min(stack->Pieces(), count);
        character.UseUp(*stack, taken);
        count -= taken;
    }
}

/// Takes the price and sends the pets to work, or changes nothing.
House::Work Begin(User& user, const Request& request, const Cost& cost, int seconds, Busy busy) {
    OwnedCharacter& character = PlayedBy(user);
    Belongings& own = Belongings::Of(user);
    const auto serials = request.GetLongArray("3"), stacks = request.GetLongArray("2");
    int grades = 0;
    for (const int64_t serial : serials) {
        if (own.Pet(serial).cid != 0) throw Refused{ResultCode::NOT_VALUE};
        grades += Kind(own.Pet(serial)).pet_grade;
    }
    House::Work work{user.world.Now() + 1000LL * seconds, {}};
    if (serials.size() > work.pets.size() || std::set(serials.begin(), serials.end()).size() != serials.size() ||
        grades < cost.petGrades)
        throw Refused{ResultCode::NOT_VALUE};
    for (size_t i = 0; i < cost.items.size(); i++) {
        int held = 0;
        for (const OwnedItem& stack : character.items)
            held += stack.id == cost.items[i] && std::ranges::count(stacks, stack.serial) ? stack.Pieces() : 0;
        if (held < cost.counts.at(i)) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    }
    Charge(user, ePayType::ELLY, cost.gold);
    for (size_t i = 0; i < cost.items.size(); i++) Take(character, stacks, cost.items[i], cost.counts[i]);
    for (size_t i = 0; i < serials.size(); i++) own.Pet(work.pets[i] = serials[i]).cid = busy;
    return work;
}

int PriceOf(long long milliseconds) {
    const long long left = std::max(milliseconds, 0LL) / 1000;
    return left > 0 ? static_cast<int>(left / Basis(BasisType::FURNI_UPGRADE_USE_DIA)) + 1 : 0;
}

/// Ends the work early, for diamonds, if the player has agreed to the current price. Returns the diamonds paid.
int Finish(User& user, const House::Work& work, int offered) {
    constexpr long long ahead = 1000; // the client rounds to whole seconds, so it can be this much ahead
    const long long left = work.endsAt - user.world.Now();
    if (offered < PriceOf(left - ahead)) throw Refused{ResultCode::NOT_VALUE};
    const int price = std::min(offered, PriceOf(left));
    if (price > 0) Charge(user, ePayType::DIA, price);
    for (OwnedPet& pet : Belongings::Of(user).pets)
        if (std::ranges::count(work.pets, pet.serial)) pet.cid = 0;
    return price;
}

} // namespace

COMMAND(REQUEST_UPGRADE_FURNI) {
    House::Furniture& piece = Bought(user).Piece(request.GetLong("1"));
    const FurniData& kind = piece.Kind();
    if (!piece.isPlaced || piece.upgrade || kind.next_furni_id == 0) throw Refused{ResultCode::NOT_VALUE};
    piece.upgrade = Begin(user, request,
                          {kind.upgrade_need_gold, kind.upgrade_need_pet_grade, kind.GetUpgradeItemIDList(),
                           kind.GetUpgradeItemCountList()},
                          kind.upgrade_time, InFurnitureUpgrade);
}

COMMAND(REQUEST_UPGRADE_FURNI_COMPLETE) {
    House::Furniture& piece = Bought(user).Piece(request.GetLong("1"));
    if (!piece.upgrade) throw Refused{ResultCode::NOT_EXISTS};
    reply.PutInt("g", Finish(user, *piece.upgrade, request.GetInt("2")));
    piece.upgrade.reset();
    piece.id = static_cast<int16_t>(piece.Kind().next_furni_id);
    House::ShowGuests(user);
    Happened(user, Deeds::FurnitureUpgrade);
}

COMMAND(REQUEST_UPGRADE_HOUSE) {
    House& house = Bought(user);
    const HouseGradeData& grade = house.Grade();
    if (house.upgrade || !SampleTable<&HouseGradeData::house_grade>().Find(house.grade + 1))
        throw Refused{ResultCode::IS_MAX_SIZE};
    house.upgrade = Begin(user, request,
                          {grade.upgrade_need_gold, grade.upgrade_need_pet_grade, grade.GetUpgradeItemIDList(),
                           grade.GetUpgradeItemCountList()},
                          grade.upgrade_time, InHouseUpgrade);
}

COMMAND(REQUEST_UPGRADE_HOUSE_COMP) {
    House& house = Bought(user);
    if (!house.upgrade) throw Refused{ResultCode::NOT_EXISTS};
    reply.PutInt("g", Finish(user, *house.upgrade, request.GetInt("2")));
    house.upgrade.reset();
    house.grade++;
}

// Pets train while they live in the house.

static void PlacePet(User& user, const Request& request, House::Pet& pet) {
    const uint8_t place = request.GetByte("2"), floor = place >> 5;
    if (floor >= House::Of(user).FloorCount()) throw Refused{ResultCode::NOT_VALUE};
    pet.floor = floor;
    pet.row = static_cast<uint8_t>(31 - (place & 31));
    pet.column = request.GetByte("3");
}

static House::Pet& PetInHouse(User& user, int64_t serial) {
    for (House::Pet& pet : Bought(user).pets)
        if (pet.serial == serial) return pet;
    throw Refused{ResultCode::NOT_EXISTS};
}

static long long NextEXP(const World& world) {
    return world.Now() + 1000LL * Basis(BasisType::HOUSE_PET_GET_EXP_PER_MIN);
}

COMMAND(REQUEST_GROWTH_PET) {
    House& house = Bought(user);
    OwnedPet& pet = Belongings::Of(user).Pet(request.GetLong("1"));
    if (pet.cid != 0) throw Refused{ResultCode::NOT_VALUE};
    if (std::ssize(house.pets) >= house.Grade().house_pet_limit) throw Refused{ResultCode::IS_MAX_SIZE};
    House::Pet placed{pet.serial};
    PlacePet(user, request, placed);
    placed.grownAt = NextEXP(user.world);
    house.pets.push_back(placed);
    pet.cid = PlaysInHouse;
    House::ShowGuests(user);
}

COMMAND(REQUEST_GROWTH_PET_MOVE) {
    PlacePet(user, request, PetInHouse(user, request.GetLong("1")));
    House::ShowGuests(user);
}

COMMAND(REQUEST_GROWTH_PET_COMPLETE) {
    House::Pet& pet = PetInHouse(user, request.GetLong("1"));
    if (pet.grownAt > user.world.Now()) throw Refused{ResultCode::NOT_VALUE};
    constexpr int exp = 100;
    const int gained = exp + exp * Bought(user).Grade().pet_exp_per / 100;
    OwnedPet& owned = Belongings::Of(user).Pet(pet.serial);
    owned.exp = static_cast<int16_t>(std::min<int>(owned.exp + gained, INT16_MAX));
    pet.grownAt = NextEXP(user.world);
    reply.PutInt("1", gained);
}

COMMAND(REQUEST_GROWTH_PET_END) {
    const int64_t serial = PetInHouse(user, request.GetLong("1")).serial;
    House::Of(user).pets.remove_if([=](const House::Pet& pet) { return pet.serial == serial; });
    Belongings::Of(user).Pet(serial).cid = 0;
    House::ShowGuests(user);
}
