#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "sample/server/account/Texts.h"
#include "sample/server/dungeon/PartyRuns.h"
#include "sample/server/field/TownBots.h"
#include "sample/server/social/Friendships.h"
#include "tests/support/FieldTest.h"

#include <set>

namespace {

using TownBotsTest = FieldTest;

TEST_F(TownBotsTest, BotsWalkAlongTheStreet) {
    TownBots townBots(server);
    Join();
    std::set<int> places;
    for (int tenth = 0; tenth < 100; tenth++) {
        townBots.Step();
        Step(0.1);
        for (const int cid : CharacterManager::Instance()->GetPlayerKeyList()) {
            const auto each = Seen(cid);
            if (!each || each->IsPlayer()) continue;
            const Vector2 at = PixelOf(*each);
            ASSERT_NEAR(at.y, 800, 16);
            ASSERT_NEAR(at.x, 1030, 700);
            places.insert(static_cast<int>(at.x / 100));
        }
    }
    EXPECT_GT(places.size(), 4u);
}

TEST_F(TownBotsTest, EachRunStartsWithADifferentRemark) {
    const auto firstRemark = [this] {
        TownBots townBots(server);
        for (int tenth = 0; tenth < 300; tenth++) {
            townBots.Step();
            Step(0.1);
            for (const std::string& each : Shown())
                if (each.starts_with("Isa:") || each.starts_with("Corin:")) return each.substr(each.find(':'));
        }
        return std::string();
    };
    Join();
    const std::string before = firstRemark();
    ASSERT_NE(before, "");
    Sleep(0.1);
    PlayOn();
    const std::string after = firstRemark();
    ASSERT_NE(after, "");
    EXPECT_NE(after, before);
}

TEST_F(TownBotsTest, BotsSpeakEachPlayersLanguage) {
    constexpr int korean = 1, english = 2;
    Join();
    FieldBot bo(server, {.name = "Bo"});
    server.Do([&](World& world) {
        WhoPlays(world, Own().CID)->account->Of<ReadLanguage>().key = korean;
        WhoPlays(world, bo.cid)->account->Of<ReadLanguage>().key = english;
    });
    const auto said = [&] {
        for (const Bot::Message& each : bo.heard)
            if (each.command == Protocol::REQUEST_FIELD_CHAT_MSG) return each.payload->GetString("3");
        return std::string();
    };
    const auto isPlain = [](const std::string& text) {
        return std::ranges::all_of(text, [](char each) { return static_cast<unsigned char>(each) < 0x80; });
    };
    TownBots townBots(server);
    for (int tenth = 0; tenth < 300 && said().empty(); tenth++) {
        townBots.Step();
        Step(0.1);
        bo.Settle();
    }
    ASSERT_NE(said(), "");
    EXPECT_TRUE(isPlain(said())) << said();
    Wait(0.2);
    const auto shown = Shown();
    const auto line = std::ranges::find_if(
        shown, [](const std::string& each) { return each.starts_with("Isa:") || each.starts_with("Corin:"); });
    ASSERT_NE(line, shown.end());
    EXPECT_FALSE(isPlain(*line)) << *line;
}

TEST_F(TownBotsTest, DisconnectedBotLeavesAndTheOtherContinues) {
    TownBots townBots(server);
    Join();
    const auto players = [&] {
        size_t count = 0;
        server.Do([&](World& world) { count = world.users.size(); });
        return count;
    };
    ASSERT_EQ(players(), 3u);
    server.Do([](World& world) { std::ranges::find_if_not(world.users, IsPlayer)->ShowOut("idle"); });
    for (int tenth = 0; tenth < 50; tenth++) {
        townBots.Step();
        Step(0.1);
    }
    EXPECT_EQ(players(), 2u);
}

TEST_F(TownBotsTest, BotStaysLongerNextToAPlayer) {
    constexpr int stop = 1010;
    TownBots townBots(server);
    Join({.x = stop, .y = 800});
    // by cid: the position, and how many tenths of a second they stayed there
    std::map<int, std::pair<float, int>> stays;
    int longest = 0;
    for (int tenth = 0; tenth < 1200 && longest < 400; tenth++) {
        townBots.Step();
        Step(0.1);
        for (const int cid : CharacterManager::Instance()->GetPlayerKeyList()) {
            if (cid == Own().CID || !Seen(cid)) continue;
            auto& [x, tenths] = stays[cid];
            const float now = PixelOf(*Seen(cid)).x;
            tenths = std::exchange(x, now) == now ? tenths + 1 : 0;
            if (std::abs(now - stop) >= 100) continue;
            longest = std::max(longest, tenths);
            if (tenths <= 150) continue;
            EXPECT_TRUE(Seen(cid)->IsProposable());
            EXPECT_GT(std::abs(now - stop), 30) << "she stops next to him, not in the same place";
        }
    }
    EXPECT_GE(longest, 400);
}

TEST_F(TownBotsTest, BotsVaryTheirRemarks) {
    TownBots townBots(server);
    Join();
    std::vector<std::string> said;
    Protocol::REQUEST_FIELD_CHAT_MSG->AddEvent(
        &Me(), [&](bool, const auto& line, const ResultCode*) { said.push_back(line->GetString("3")); });
    for (int second = 0; second < 1800; second++) {
        townBots.Step();
        Step(1);
    }
    EXPECT_THAT(said, testing::SizeIs(testing::AllOf(testing::Gt(5u), testing::Lt(20u))));
    EXPECT_EQ(std::set(said.begin(), said.end()).size(), said.size());
}

TEST_F(TownBotsTest, BotOffersAMotionForTwoAndWaitsForALatePartner) {
    TownBots townBots(server);
    Join();
    const auto pass = [&](int tenths) {
        while (tenths--) {
            townBots.Step();
            Wait(0.1);
        }
    };
    Ref<PlayerCharacterInit> offering;
    for (int tenth = 0; tenth < 300 && !offering; tenth++, pass(1))
        for (const int cid : CharacterManager::Instance()->GetPlayerKeyList())
            if (Seen(cid)->playerSocialMotion->m_NowPlayData) offering = Seen(cid);
    ASSERT_TRUE(offering);
    Me().playerMovement->Init(offering->Object().Position() + Vector3{0.5f, 0, -1});
    pass(90);
    offering->playerSocialMotion->OnClickSlot();
    pass(2);
    EXPECT_TRUE(Me().playerSocialMotion->m_NowPlayData);
    const float x = PixelOf(*offering).x;
    pass(30);
    EXPECT_NEAR(PixelOf(*offering).x, x, 1);
}

TEST_F(TownBotsTest, BotInvitedWhileWalkingJoinsTheDungeon) {
    TownBots townBots(server);
    FieldBot leader(server, {.name = "Ada", .level = 60});
    int cid = 0, uid = 0;
    server.Do([&](World& world) {
        const Known isa = FindCharacter(world, [](const OwnedCharacter& each) { return each.name == "Isa"; });
        cid = isa.character->cid;
        uid = isa.own->uid;
        world.Of<Friendships>().Begin(leader.cid, cid);
    });
    const auto pass = [&](int tenths, const std::function<bool()>& done) {
        for (; tenths > 0 && !done(); tenths--) {
            townBots.Step();
            Frame(0.1);
        }
        return done();
    };
    leader.Ask(Protocol::REQUEST_ENTER_MULTI_DUNGEON, Keys({{"1", 14001}, {"2", uint8_t{0}}}));
    leader.Send(Protocol::DUNGEON_READY_CLIENT);
    const auto placeOf = [&] {
        int x = 0;
        server.Do([&](World& world) { x = PlayedBy(*WhoPlays(world, cid)).x; });
        return x;
    };
    const int before = placeOf();
    ASSERT_TRUE(pass(300, [&] { return placeOf() != before; })) << "she is walking";
    leader.Ask(Protocol::REQUEST_DUNGEON_REQUEST_FRIEND, Keys({{"1", cid}, {"2", uid}, {"4", uint8_t{1}}}));
    EXPECT_TRUE(pass(300, [&] {
        bool isThere = false;
        server.Do([&](World& world) { isThere = PartyRun::Find(*WhoPlays(world, cid)) != nullptr; });
        return isThere;
    }));
}

} // namespace
