#include "ground/data/tables/pets/PetBookData_DB.h"
#include "sample/server/Basis.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Room.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/shop/Charge.h"

namespace {

/// Pets that an account can buy back, newest last.
struct SoldPets {
    struct Sold {
        OwnedPet pet;
        int price;
        long long at;
    };
    static constexpr size_t Most = 30;
    std::list<Sold> all;
};

} // namespace

COMMAND(REQUEST_PET_SELL) {
    Belongings& own = Belongings::Of(user);
    auto& sold = user.account->Of<SoldPets>().all;
    const std::vector<int64_t>& wanted = request.GetLongArray("1");
    const std::set<int64_t> serials(wanted.begin(), wanted.end());
    for (const int64_t serial : serials)
        if (own.Pet(serial).cid != 0) throw Refused{ResultCode::NOT_SELL_ITEM}; // equipped or busy
    int gold = 0;
    for (const int64_t serial : serials) {
        const OwnedPet& pet = own.Pet(serial);
        const int price = SampleTable<&PetBookData_DB::pet_id>("PetBookData").Find(pet.id)->sell_gold;
        const int bonus = GuildShare(user, GuildSkillType::ITEM_SELL_ELLY_SALE, price) +
                          (request.ContainsKey("2") ? price * Basis(BasisType::TOWN_SELL_PRICE) / 1000 : 0);
        sold.push_back({pet, price + bonus, user.world.Now()});
        if (sold.size() > SoldPets::Most) sold.pop_front();
        gold += price + bonus;
        own.pets.remove_if([&](const OwnedPet& each) { return each.serial == serial; });
    }
    EarnGold(user, gold);
    reply.PutInt("1", gold);
}

COMMAND(REQUEST_REBUY_PET_LIST) {
    const auto listed = std::make_shared<GSArray>();
    for (const auto& sold : user.account->Of<SoldPets>().all)
        listed->AddGSObject(Keys(
            {{"1", WireRecords::PackedPet(sold.pet)}, {"2", uint8_t{0}}, {"3", sold.price}, {"4", int64_t{sold.at}}}));
    reply.PutGSArray("1", listed);
}

COMMAND(REQUEST_REBUY_PET) {
    auto& sold = user.account->Of<SoldPets>().all;
    const int64_t serial = request.GetLong("2");
    const auto found = std::ranges::find(sold, serial, [](const auto& each) { return each.pet.serial; });
    if (found == sold.end()) throw Refused{ResultCode::NOT_EXISTS};
    CheckRoom(user, {{E_GIFT_TYPE::PET, found->pet.id, 1}});
    Charge(user, ePayType::ELLY, found->price);
    Belongings::Of(user).pets.push_back(found->pet);
    sold.erase(found);
}
