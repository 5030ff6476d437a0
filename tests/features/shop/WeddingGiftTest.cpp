#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Mailbox.h"
#include "tests/features/marriage/WeddingTest.h"

namespace {

using WeddingGiftTest = WeddingTest;

TEST_F(WeddingGiftTest, GuestsGiftReachesTheChosenPerson) {
    constexpr int petunia = 7401;
    JoinAs(RoleType::Attendant);
    OnServer([&](::User& user) {
        PlayedBy(user).gold = 500;
        WeddingHall::Open(*WhoPlays(user.world, corin->cid)).Invite(user);
    });
    Wait(1);
    Tap("I'm coming!");
    UntilInHall();
    Wait(5);
    Own().SetGold(500);
    OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_BUY_SHOP, petunia);
    Wait(1);
    Tap("Isa");
    Wait(0.5);
    Picture("wedding_gifts");
    Tap("Potion Pack");
    Wait(0.5);
    Tap("Gift");
    Wait(1);
    EXPECT_TRUE(Sees("Your gift has been sent"));
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Own().Gold(), 100);
    server.Do([&](World& world) {
        const auto& letters = WhoPlays(world, isa->cid)->account->Of<Mailbox>().letters;
        ASSERT_EQ(letters.size(), 1u);
        EXPECT_EQ(letters.front().gift.gift, 3001);
        EXPECT_EQ(letters.front().gift.item_count, 1);
    });
}

} // namespace
