#include "sample/server/field/Veteran.h"

#include "ground/data/tables/items/ItemData_DB.h"
#include "sample/server/account/PetBook.h"
#include "sample/server/events/LoginRewards.h"
#include "sample/server/growth/Figures.h"
#include "sample/server/housing/House.h"
#include "tests/support/FieldTest.h"

/// The bots in the town must not take the veteran hero or his name.
TEST_F(FieldTest, OnlyRealPlayersGetTheVeteranHero) {
    server.Do([](World& world) { world.Of<VeteransOnly>().on = true; });
    const FieldBot isa(server, {.name = "Isa"});
    SignIn();
    Protocol::USER_INFO->Send(Keys({{"1", uint8_t{2}}}), [](bool, const auto&, const ResultCode*) {});
    Settle();
    std::vector<std::string> names;
    int attended = 0;
    server.Do([&](World& world) {
        for (auto& [id, account] : world.accounts) attended += account.Of<LoginRewards>().attended;
        for (auto& [id, account] : world.accounts)
            for (const OwnedCharacter& each : account.Of<Belongings>().characters) names.push_back(each.name);
    });
    EXPECT_THAT(names, testing::UnorderedElementsAre("Isa", "Rowan"));
    EXPECT_EQ(attended, 1) << "one day is still left to check in";

    OnServer([](::User& user) {
        const OwnedCharacter& hero = Belongings::Of(user).characters.front();
        const Figures figures(hero);
        EXPECT_GT(figures.attack, 500) << "as the dungeons for his level suggest";
        EXPECT_LT(figures.attack, 900);
        for (const OwnedItem& item : hero.items)
            EXPECT_TRUE(KindOf(item).item_job == 0 || KindOf(item).item_job == hero.job) << item.id;
        EXPECT_TRUE(House::Of(user).IsBought());
        const auto& met = user.account->Of<PetBook>().levels;
        for (const OwnedPet& pet : Belongings::Of(user).pets) EXPECT_TRUE(met.contains(pet.id)) << pet.id;
        OwnedCharacter& own = Belongings::Of(user).characters.front();
        const auto dyed = std::ranges::find_if(own.items, &OwnedItem::Dye);
        ASSERT_NE(dyed, own.items.end());
        const int dye = dyed->Dye();
        own.UseUp(*dyed, 0);
        EXPECT_EQ(dyed->Dye(), dye);
    });
}
