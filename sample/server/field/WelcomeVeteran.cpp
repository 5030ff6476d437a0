#include "sample/server/field/WelcomeVeteran.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/server/Basis.h"
#include "sample/server/events/LoginRewards.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/housing/House.h"
#include "sample/server/pets/PetKinds.h"
#include "sample/server/quests/Quests.h"
#include "sample/server/social/Friendships.h"

// The progress that a hero of this level would have. Tests start without it.

static constexpr uint8_t Knight = 2; // the swords in the hero's bag are for knights

static void Wear(World& world, OwnedCharacter& hero, ITEM_POS place, int kind) {
    std::erase_if(hero.items, [&](const OwnedItem& item) { return item.position == place; }); // the starting equipment
    const auto found = std::ranges::find(hero.items, kind, &OwnedItem::id);
    OwnedItem& item = found != hero.items.end() ? *found : hero.Give(world, kind);
    item.position = place;
    item.enchantExp = static_cast<int16_t>(7 * KindOf(item).upgrade_exp);
    item.grinding = KindOf(item).grinding_max_count / 2;
}

static void Arm(World& world, OwnedCharacter& hero) {
    using enum ITEM_POS;
    constexpr std::pair<ITEM_POS, int> gear[] = {{WEAPON, 1632}, {SHIELD, 1202},   {HELMET, 2011},
                                                 {ARMOR, 2012},  {GLOVES, 2013},   {SHOES, 2014},
                                                 {RING, 2111},   {NECKLACE, 2112}, {EARRING, 2113}};
    for (const auto& [place, kind] : gear) Wear(world, hero, place, kind);
}

/// The equipped pets have gained levels too.
static void RaisePets(Belongings& own, int cid) {
    constexpr int gloom = 9031, place = 3;
    for (OwnedPet& pet : own.pets) {
        if (pet.position == place) pet.cid = pet.position = 0;
        if (pet.id == gloom) pet.cid = cid, pet.position = place;
        while (pet.position > 0 && LevelOf(pet) < Kind(pet).max_lv) pet.exp += 20;
    }
}

static void Settle(User& user) {
    constexpr House::Spot pieces[] = {{15003, 19, 23, 0}, {15005, 20, 18, 4}, {15007, 22, 16, 4}, {15001, 26, 18, 4},
                                      {15012, 29, 12, 3}, {15015, 18, 8, 1},  {15004, 30, 0, 6},  {15017, 35, 19, 4}};
    House& house = House::Of(user);
    house.Buy(Basis(BasisType::HOUSE_FIRST_MAP_INDEX));
    house.Furnish(user.world, pieces);
}

void WelcomeVeteran(User& user) {
    if (!user.world.Of<VeteransOnly>().on || !Belongings::Of(user).characters.empty()) return;
    const auto isTaken = [&](const std::string& name) {
        return bool(FindCharacter(user.world, [&](const OwnedCharacter& each) { return each.name == name; }));
    };
    Hero hero = isTaken(Veteran().name) ? SecondVeteran() : Veteran();
    for (int number = 2; isTaken(hero.name); number++) hero.name = SecondVeteran().name + std::to_string(number);
    hero.job = Knight;
    hero.dailyGifts = true;
    hero.more = [gifts = hero.more](User& user, OwnedCharacter& hero) {
        constexpr int lastFight = 8034;
        gifts(user, hero);
        Arm(user.world, hero);
        RaisePets(Belongings::Of(user), hero.cid);
        Settle(user);
        hero.Of<QuestLog>().Take(eQuestPositionType::MAIN, lastFight);
    };
    hero.AddTo(user);
    user.account->Of<LoginRewards>().isNew = true; // so that only the reward board opens, not the other daily gifts
}
