#include "sample/server/field/Strollers.h"
#include "sample/server/field/fight/Monsters.h"
#include "sample/server/social/Friendships.h"
#include "tests/features/dungeon/party/DungeonTest.h"

namespace {

/// The townspeople come along. They are far stronger than a newcomer.
class DungeonCompanyTest : public PartyDungeonTest {
protected:
    void Step(double seconds) override {
        PartyDungeonTest::Step(seconds);
        townspeople.Step();
    }
    Strollers townspeople{server};
};

TEST_F(DungeonCompanyTest, TheFirstBlowIsHisUnlessHeOnlyLooksOn) {
    Join({.level = 10});
    GoInto(14001);
    for (uint8_t place = 1; const char* name : {"Isa", "Corin"}) {
        int cid = 0;
        server.Do([&](World& world) {
            cid = FindCharacter(world, [=](const OwnedCharacter& each) { return each.name == name; }).character->cid;
        });
        Protocol::REQUEST_DUNGEON_REQUEST_FRIEND->Send(Keys({{"1", cid}, {"2", 0}, {"4", place++}}));
        Wait(2);
    }
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    const auto living = [this] {
        int count = 0;
        OnServer([&](::User& user) {
            for (const auto& [key, monster] : Monsters::Of(Room::Of(user)).all) count += monster.hp > 0;
        });
        return count;
    };
    const int all = living();
    Wait(10);
    EXPECT_EQ(living(), all);
    Wait(10);
    EXPECT_LT(living(), all);
}

} // namespace
