#include "sample/server/field/TownBots.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/social/Friendships.h"
#include "tests/features/dungeon/party/DungeonTest.h"
#include "tests/support/Pad.h"

namespace {

/// The player's companions are bots of the town. They are much stronger than a new player.
class DungeonCompanyTest : public PartyDungeonTest {
protected:
    void Step(double seconds) override {
        PartyDungeonTest::Step(seconds);
        townspeople.Step();
    }
    TownBots townspeople{server};
};

TEST_F(DungeonCompanyTest, CompanionsFollowAndFightAtThePlayersStrength) {
    Join({.level = 10});
    GoInto(14001);
    std::vector<int> company;
    for (uint8_t place = 1; const char* name : {"Isa", "Corin"}) {
        server.Do([&](World& world) {
            company.push_back(
                FindCharacter(world, [=](const OwnedCharacter& each) { return each.name == name; }).character->cid);
        });
        Protocol::REQUEST_DUNGEON_REQUEST_FRIEND->Send(Keys({{"1", company.back()}, {"2", 0}, {"4", place++}}));
        Wait(2);
    }
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    PushPad(*this, {40, 0}, 1);
    Wait(3);
    bool isHurt = false, isSlain = false;
    const auto look = [&] {
        OnServer([&](::User& user) {
            for (const auto& [key, monster] : Monsters::Of(Room::Of(user)).all) {
                isHurt |= monster.hp > 0 && monster.hp < monster.kind.base_hp;
                isSlain |= monster.hp <= 0;
            }
        });
    };
    OnServer([&](::User& user) {
        for (const int cid : company)
            EXPECT_NEAR(WhereMoves(*WhoPlays(user.world, cid)).x, PlayedBy(user).x, 200)
                << "they stay next to the player";
    });
    look();
    EXPECT_FALSE(isHurt || isSlain) << "they don't attack before the player does";
    for (int tenth = 0; tenth < 150 && !isSlain; tenth++) { // the player doesn't fight
        Wait(0.1);
        look();
        if (isSlain) EXPECT_TRUE(isHurt) << "no monster is killed by a single hit from a much stronger companion";
    }
    EXPECT_TRUE(isSlain);
}

} // namespace
