#include "tests/support/Plenty.h"

#include "ground/data/tables/monsters/MonsterBookData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Basis.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/account/Pay.h"
#include "sample/server/costume/CostumeBook.h"
#include "sample/server/events/MonsterBook.h"
#include "sample/server/housing/House.h"
#include "sample/server/items/Storage.h"
#include "sample/server/social/Friendships.h"

#include <cstdlib>

int PlacesLeftByPlenty() {
    const char* given = std::getenv("PLENTY");
    return given ? std::atoi(given) : -1;
}

static int16_t Bought(const BasisType* most, const BasisType* atFirst) {
    return static_cast<int16_t>(Basis(most) - Basis(atFirst));
}

void GivePlenty(User& user, OwnedCharacter& hero, int placesLeft) {
    constexpr int card = 30404, oldCinder = 9018, table = 15006, letters = 300, requests = 300;
    constexpr int16_t stack = 999;
    World& world = user.world;
    Belongings& own = Belongings::Of(user);
    hero.openedSlots = Bought(BasisType::INVEN_MAX_SLOT, BasisType::INVEN_DEFAULT_SLOT);
    while (FreeBagSlots(hero) > placesLeft) hero.Give(world, card, stack);
    own.petSlots = static_cast<int16_t>(Basis(BasisType::PET_INVEN_MAX_SLOT));
    while (FreePetSlots(own) > placesLeft) own.GivePet(world, oldCinder);
    House& house = House::Of(user);
    house.extraSlots = Bought(BasisType::FURNI_INVEN_MAX_SLOT, BasisType::FURNI_INVEN_DEFAULT_SLOT);
    while (house.FreeSlots() > placesLeft) house.Give(world, table);
    Storage& storage = user.account->Of<Storage>();
    storage.bought = Bought(BasisType::STORAGE_MAX_SLOT, BasisType::STORAGE_DEFAULT_SLOT);
    OwnedCharacter packer;
    while (storage.Free() > placesLeft) {
        packer.Give(world, card, stack);
        storage.items.splice(storage.items.end(), packer.items);
    }

    for (int i = 0; i < letters; i++)
        for (const E_GIFT_TYPE kind : {E_GIFT_TYPE::GOLD, E_GIFT_TYPE::BUDDY_POINT, E_GIFT_TYPE::PET_TICKET})
            SendLetter(world, *user.account, {kind, 0, 1});
    Friendships& friends = world.Of<Friendships>();
    Belongings& others = world.accounts["plenty"].Of<Belongings>();
    for (int i = 0; i < requests; i++) {
        // the widest possible names
        const int other = others.AddCharacter(world, Format("WWWWWWWWW{0:000}", i), 1, 1).cid;
        if (friends.of[hero.cid].size() + 1 < Friendships::Most) friends.Begin(hero.cid, other);
        else friends.requests.push_back({++friends.lastSeq, other, hero.cid});
    }

    CollectLooks(user.account->Of<CostumeBook>(), SIZE_MAX);
    MonsterBook& book = hero.Of<MonsterBook>();
    for (const MonsterBookData& row : SampleTable<&MonsterBookData::book_id>().Rows())
        book.counts[static_cast<int16_t>(row.book_id)] = static_cast<uint8_t>(row.sucess_max);
    book.updateKey = 1;
    hero.hp = hero.MaxHp();
}
