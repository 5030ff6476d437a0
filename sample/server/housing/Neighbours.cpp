#include "sample/server/housing/Neighbours.h"

#include "engine/Format.h"
#include "sample/server/Basis.h"
#include "sample/server/account/Belongings.h"

namespace {

/// Simulated owners. They never sign in, so they aren't among the world's accounts.
struct Neighbours {
    std::list<Account> all;
};

const std::vector<House::Spot> Rooms[] = {
    {{15003, 19, 23, 0},
     {15005, 20, 18, 4},
     {15007, 22, 16, 4},
     {15001, 26, 18, 4},
     {15012, 29, 12, 3},
     {15015, 18, 8, 1},
     {15004, 30, 0, 6}},
    {{15019, 19, 18, 4},
     {15020, 25, 16, 4},
     {15003, 19, 23, 0},
     {15016, 28, 0, 2},
     {15017, 35, 19, 4},
     {15014, 22, 5, 1}},
    {{15010, 19, 17, 4}, {15018, 28, 13, 3}, {15021, 31, 19, 4}, {15007, 32, 17, 4}, {15015, 30, 6, 1}},
};
constexpr const char* Names[] = {"Barley", "Clover", "Hazel", "Juniper", "Linden",
                                 "Maple",  "Nettle", "Poppy", "Sorrel"};
constexpr int Count = 45, FirstUid = 900'000;

int LikesOf(int place) { return 1000 / (place / 2 + 1); } // two owners share each number of likes

std::list<Account>& All(World& world) {
    auto& all = world.Of<Neighbours>().all;
    for (int i = 0; std::ssize(all) < Count; i++) {
        Account& account = all.emplace_back();
        Belongings& own = account.Of<Belongings>();
        own.uid = FirstUid + i;
        OwnedCharacter& character = own.characters.emplace_back();
        character.cid = own.mainCid = FirstUid + i;
        character.name = Format("{0}{1}", Names[i % std::size(Names)],
                                i < std::ssize(Names) ? "" : std::to_string(i / std::ssize(Names) + 1));
        House& house = account.Of<House>();
        house.Buy(Basis(BasisType::HOUSE_FIRST_MAP_INDEX));
        house.likes = LikesOf(i);
        house.skin = static_cast<int16_t>(i / 3 % 3);
        house.background = static_cast<int16_t>(i % 2);
        // the first owner has the best of the three rooms
        const std::span<const House::Spot> room = Rooms[2 - i % 3];
        const size_t missing = static_cast<size_t>(i) / std::size(Names); // owners with fewer likes have less furniture
        house.Furnish(world, room.first(room.size() - missing));
    }
    return all;
}

} // namespace

std::vector<Account*> HouseOwners(World& world) {
    std::vector<Account*> owners;
    const auto add = [&](Account& account) {
        const House* house = account.Kept<House>();
        if (house && house->IsBought() && account.Kept<Belongings>()) owners.push_back(&account);
    };
    for (auto& [id, account] : world.accounts) add(account);
    for (Account& account : All(world)) add(account);
    return owners;
}

void SettleNeighbours(World& world, int season) {
    for (int place = 0; Account & account : All(world)) {
        int& likes = account.Of<House>().SeasonLikes(season);
        likes = std::max(likes, LikesOf(place++));
    }
}

Account& OwnerOf(World& world, int uid) {
    for (Account* account : HouseOwners(world))
        if (account->Of<Belongings>().uid == uid) return *account;
    throw Refused{ResultCode::NOTHING_HOUSE};
}
