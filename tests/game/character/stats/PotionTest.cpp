/*
 * Follows the potion button from the tap through the server's reply to HP, stock, cooldown and
 * refill timer. JoinHurt must come first in each test, as it joins with 10 of 210 HP and a chosen
 * stock. Client and server hold their own HP and stock, and several tests change one side only to
 * see which value wins.
 */
#include "game/character/player/PlayerHPPotion.h"
#include "game/character/player/health/PlayerHealth.h"
#include "ground/core/settings/UserGameSettings.h"
#include "tests/support/FieldTest.h"

namespace {

class PotionTest : public FieldTest {
protected:
    void JoinHurt(int potions) { // a knight with 210 HP
        // Automatic use is switched off before joining, so that HP and request counts result from
        // the taps alone.
        UserGameSettings::SetAllowAutoPotion(0);
        Join({.job = 2, .more = [=](::User&, OwnedCharacter& c) {
                  c.hp = 10;
                  c.potions = potions;
              }});
    }
    static int Hp() { return Me().playerHealth->HP(); }
    static PlayerHPPotion& Potions() { return *Me().hpPotion; }
};

TEST_F(PotionTest, TapHealsStartsTheCooldownAndPotionsRefill) {
    JoinHurt(5);
    FieldBot isa(server, {.name = "Isa", .x = 500, .y = 800});
    const auto& asked = Watch(Protocol::REQUEST_CONSUME_HP_ITEM);
    EXPECT_EQ(Read("PotionButtonUI"), "x1 5");
    Tap("Potion");
    Wait(1.5);
    Tap("Potion");
    Wait(0.1);
    // A potion heals 84, so 10 becomes 94. The second tap falls into the cooldown and sends
    // nothing.
    EXPECT_EQ(std::tuple(Hp(), asked.size(), Read("PotionCountTMash")), std::tuple(94, 1u, "4"));
    EXPECT_EQ(Read("PotionRemainTimeTMash"), "29:58");
    EXPECT_EQ(isa.Await(Protocol::RESULT_CONSUME_HP_ITEM)->GetInt("4"), 94);
    Picture("potion");

    // This brings the next tap to more than 5 s after the first, when the cooldown is over: 94 +
    // 84 = 178.
    Wait(4);
    Tap("Potion");
    Wait(0.2);
    EXPECT_EQ(std::pair(Hp(), Own().hp_potion), std::pair(178, 3));
    Potions().SetPotionLimit(); // "no limit" must not cause an overflow
    for (const int stock : {4, 5, 5}) {
        // Shortening the time left lets each half second complete one refill. The stock goes from
        // 3 to 4 to 5 and then stays at its limit.
        Own().hp_leftTime = 0.2f;
        Wait(0.5);
        EXPECT_EQ(Own().hp_potion, stock);
    }
    EXPECT_EQ(Read("PotionButtonUI"), "x1 5");
    Wait(4);
    Tap("Potion");
    // Outlasts the cooldown, so that only the full HP can hold back the fourth tap. The third one
    // healed 178 + 84, cut to 210.
    Wait(5.5);
    Tap("Potion");
    Wait(0.2);
    EXPECT_EQ(std::pair(Hp(), asked.size()), std::pair(210, size_t{3})) << "no request is sent at full HP";
}

TEST_F(PotionTest, HugeWaitingTimeIsntShown) {
    JoinHurt(5);
    // Key 1 carries the stock and key 4 the HP. The time in key 2 is the greatest int, for which
    // the label stays empty.
    Push(Protocol::REQUEST_CONSUME_HP_ITEM,
         Keys({{"1", 3}, {"2", std::numeric_limits<int>::max()}, {"3", uint8_t{1}}, {"4", 50}, {"5", 9}}));
    Wait(0.1);
    EXPECT_EQ(std::tuple(Hp(), Read("PotionCountTMash"), Read("PotionRemainTimeTMash")), std::tuple(50, "3", ""));
}

TEST_F(PotionTest, AfterTappingWithoutPotionsTheNextOneCanBeUsed) {
    JoinHurt(0);
    // Only the client believes in full HP here. The server still has 10, which is why the potion
    // later gives 94.
    Me().playerHealth->SetHP(210);
    Tap("Potion");
    WaitFor("No potions left. Your bag may hold some.");
    OnServer([](::User& user) { PlayedBy(user).potions = 3; });
    Own().hp_potion = 3;
    Me().playerHealth->SetHP(10);
    Tap("Potion");
    Wait(0.2);
    EXPECT_EQ(std::pair(Hp(), Own().hp_potion), std::pair(94, 2));
}

TEST_F(PotionTest, RefusalAllowsAnImmediateRetryALostReplyAfterTheCooldown) {
    JoinHurt(0);
    const auto& asked = Watch(Protocol::REQUEST_CONSUME_HP_ITEM);
    Tap("Potion");
    WaitFor("No potions left. Your bag may hold some.");
    Tap("Potion");
    Wait(0.2);
    picturesShowNotices = true;
    Picture("potion-button-empty");
    EXPECT_EQ(std::pair(Hp(), asked.size()), std::pair(10, size_t{1})) << "there are no potions left";
    Own().hp_leftTime = 0.2f;
    Wait(0.5);
    EXPECT_EQ(Own().hp_potion, 1) << "a new potion can be used";

    // Only the server's HP are raised, so 210 can't come from the client adding 84 to its 10.
    OnServer([](::User& user) { PlayedBy(user).hp = PlayedBy(user).MaxHp(); });
    Tap("Potion");
    Wait(0.2);
    EXPECT_EQ(Hp(), 210) << "the server's HP replace the client's";

    Me().playerHealth->SetHP(10);
    Unanswered({Protocol::REQUEST_CONSUME_HP_ITEM});
    Tap("Potion");
    // Without a reply the request stays pending for 5 s and is given up within the next half
    // second, which frees the button.
    Wait(5);
    EXPECT_TRUE(Potions().IsRequesting());
    Wait(0.5);
    EXPECT_FALSE(Potions().IsRequesting());

    Potions().SetUseablePotionCount(0);
    Tap("Potion");
    WaitFor(262000);
    EXPECT_FALSE(Potions().IsRequesting());
}

} // namespace
