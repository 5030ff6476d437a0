#include "engine/Crypto.h"
#include "engine/Log.h"
#include "engine/device/Files.h"
#include "sample/server/Bot.h"
#include "sample/server/Edition.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/events/DiceBoard.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/FieldBot.h"
#include "sample/server/field/Room.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/market/Market.h"
#include "sample/server/marriage/Marriages.h"
#include "sample/server/shop/GroupPurchase.h"
#include "sample/server/social/Friendships.h"
#include "tests/support/OnlineTest.h"

namespace {

std::string AsText(const GSDataWrapper& value) {
    std::string text;
    const auto list = [&](const auto& items) {
        for (const auto& each : items) text += std::to_string(each) + ' ';
        return text;
    };
    switch (value.Type()) {
        case GSDataType::BOOL: return std::to_string(value.GetBool());
        case GSDataType::BYTE: return std::to_string(value.GetByte());
        case GSDataType::SHORT: return std::to_string(value.GetShort());
        case GSDataType::INT: return std::to_string(value.GetInt());
        case GSDataType::LONG: return std::to_string(value.GetLong());
        case GSDataType::FLOAT: return std::to_string(value.GetFloat());
        case GSDataType::UTF_STRING: return value.GetString();
        case GSDataType::BYTE_ARRAY: return Crypto::ToHex(value.GetByteArray()->Bytes);
        case GSDataType::INT_ARRAY: return list(value.GetIntArray());
        case GSDataType::LONG_ARRAY: return list(value.GetLongArray());
        case GSDataType::SHORT_ARRAY: return list(value.GetShortArray());
        case GSDataType::GS_ARRAY:
            for (const auto& each : *value.GetGSArray()) text += "\n  " + AsText(each);
            return text;
        case GSDataType::GS_OBJECT:
            for (const auto& [key, each] : *value.GetGSObject()) text += key + '=' + AsText(each) + ' ';
            return text;
        default: throw std::logic_error("a value of a new type");
    }
}

#define NAMED(name, ...) {#name, Protocol::name},
const std::pair<std::string_view, const Protocol*> commands[] = {PROTOCOLS(NAMED)};
#undef NAMED

struct PersistenceTest : OnlineTest {
    struct Login {
        std::string id, password;
    };
    using Answers = std::map<std::string, std::string>; // by command and key

    PersistenceTest() {
        AllowError("The object has no key"); // logged for requests that need an id, as the test sends none
        server.Do([](World& world) {
            world.Of<Edition>() = Edition::Of(11);
            world.Of<VeteransOnly>().on = true;
        });
    }

    /// Continues the world on the server `next`, after this many days.
    std::string GoOn(Server& next, int days = 0) {
        std::string saved;
        Edition edition;
        long long now = 0;
        server.Do([&](World& world) {
            saved = world.Saved().Dump();
            edition = world.Of<Edition>();
            now = world.Now();
        });
        next.Hold(now + days * DayLength);
        next.Do([&](World& world) {
            world.Of<Edition>() = edition;
            world.Restore(Json::Parse(saved));
        });
        return saved;
    }

    /// Signs in, sends all requests that need no id, and returns everything that the player is told.
    static Answers LookAbout(Server& server, const Login& who) {
        Bot bot(server.Port(), who.id, who.password);
        Answers answers;
        const auto note = [&](const Protocol* command, const Bot::Payload& payload) {
            for (const auto& [key, value] : *payload) answers[std::string(command->Key) + ' ' + key] += AsText(value);
        };
        int cid = 0;
        note(Protocol::USER_INFO, bot.Ask(Protocol::USER_INFO, Keys({{"1", uint8_t{2}}})));
        server.Do([&](World& world) { cid = world.accounts.at(who.id).Of<Belongings>().characters.front().cid; });
        note(Protocol::JOIN_GAME_MAP, bot.Ask(Protocol::JOIN_GAME_MAP, Keys({{"1", cid}})));
        bot.Settle();
        for (const auto& [name, command] : commands)
            if ((command->type == Protocol::ReqRes || command->type == Protocol::ReqRes_N) &&
                (name.find("LIST") != name.npos || name.find("INFO") != name.npos))
                bot.Send(command);
        bot.Settle();
        for (const auto& [command, payload] : bot.heard) note(command, payload);
        return answers;
    }
};

/// Finds whatever a feature doesn't save, if any request shows it.
TEST_F(PersistenceTest, ReturningPlayersGetTheSameRepliesInTheNextRun) {
    std::vector<Login> players;
    server.Do([&](World& world) {
        for (const std::string id : {"rowan", "bea"}) players.push_back({id, world.PlayersAccount(id).password});
    });
    std::vector<int> cids;
    for (const Login& each : players) LookAbout(server, each);
    server.Do([&](World& world) {
        for (const Login& each : players)
            cids.push_back(world.accounts.at(each.id).Of<Belongings>().characters.front().cid);
        world.Of<Friendships>().Begin(cids[0], cids[1]);
        Marriages::In(world).Engage(world, cids[0], cids[1], 2111);
        StartGroupSale(world, 24);
        StockTheMarket(world);
    });
    const Answers before = LookAbout(server, players[0]);
    Server next({0, identity.certificate, identity.key});
    const std::string saved = GoOn(next);
    next.Do([&](World& world) { EXPECT_EQ(world.Saved().Dump(), saved); });
    const Answers after = LookAbout(next, players[0]);
    EXPECT_GT(before.size(), 90);
    for (const auto& [key, value] : before) {
        const auto same = after.find(key);
        EXPECT_EQ(same == after.end() ? "nothing" : same->second, value) << key;
    }
}

/// The server was killed during the game, and is started again days later.
TEST_F(PersistenceTest, WorldCatchesUpOnDaysWithoutTheServer) {
    const Hero resident{.name = "Isa", .isResident = true};
    const FieldBot isa(server, resident), guest(server, {.name = "Bo"});
    long long now = 0;
    server.Do([&](World& world) {
        now = world.Now();
        Marriages::In(world).Engage(world, isa.cid, guest.cid, 2111);
        WhoPlays(world, guest.cid)->account->Of<DiceBoard>().since = now - 60'000;
    });

    Server next({0, identity.certificate, identity.key});
    GoOn(next, 20);
    next.Do([&](World& world) {
        EXPECT_EQ(world.Of<Friendships>().lastSeen[guest.cid], now);
        const Marriages& marriages = Marriages::In(world);
        EXPECT_EQ(marriages.couples.size(), 0);
        EXPECT_EQ(marriages.nextProposal.at(guest.cid), now + 15 * DayLength) << "a day after the engagement has ended";
        const DiceBoard& played = FindCharacter(world, guest.cid).account->Of<DiceBoard>();
        EXPECT_EQ(played.Seconds(world), 60);
    });

    EXPECT_EQ(FieldBot(next, resident).cid, isa.cid);
    EXPECT_NE(FieldBot(next, {.name = "Isa"}).cid, isa.cid) << "an ordinary player can't take over a resident's name";
}

/// If the clock went back, everything with a date would be delayed. In both runs, the machine's clock is behind the
/// saved time.
TEST_F(PersistenceTest, ClockDoesntGoBackWithTheSystemClock) {
    const long long at = World().Now() + 30 * DayLength;
    Json saved = Json::Map{{"at", at}};
    for (int run = 0; run < 2; run++) {
        World world;
        world.Restore(saved);
        EXPECT_GE(world.Now(), at);
        saved = world.Saved();
        saved.Set("at", at - DayLength);
    }
    for (const long long early : {0, 60'000}) { // a small difference is normal, as clocks are never exact
        saved.Set("at", World().Now() + early);
        World world;
        world.Restore(saved);
        EXPECT_LT(world.Now(), at - DayLength) << "the machine's clock has caught up";
    }
}

/// Features and table rows are added and removed over time.
TEST_F(PersistenceTest, UnknownPartsOfASavedWorldAreSkipped) {
    constexpr std::string_view saved = R"({
        "accounts": {"rowan": {"password": "x", "sessionKey": "none", "memory": {
            "Belongings": {"uid": 7, "freeDia": "many", "blueDia": 5, "colour": 3, "characters": [{
                "cid": 101, "name": "Rowan", "level": 9, "map": 99999, "hp": 100000,
                "items": [{"serial": 1, "id": 1001}, {"serial": 2, "id": 99999}, 3, null],
                "memory": {
                    "QuestLog": {"held": [[0, {"row": 99999}], [1, {"row": 1001}], 5]},
                    "Buffs": {"active": [{"row": 99999, "endsAt": 1}]},
                    "Aura": {"skill": 99999}}}]},
            "Titles": [1, 2],
            "Kites": {"flown": 3}}}},
        "world": {"Market": {"all": [{"kind": 1, "seller": "rowan", "item": {"id": 99999}},
                                     {"kind": 1, "seller": "nobody", "item": {"id": 1001}}]},
                  "Numbers": {"cid": 101, "uid": 7}, "Weather": null}})";
    std::string log;
    PlatformLog::SetReceiver([&](LogKind, std::string_view line) { log += std::string(line) + '\n'; });
    server.Do([&](World& world) { world.Restore(Json::Parse(saved)); });
    PlatformLog::SetReceiver(nullptr);
    for (const char* lost :
         {"Account.sessionKey", "Belongings.freeDia", "Belongings.colour", "OwnedItem 99999", "QuestData 99999",
          "BuffData 99999", "the account nobody", "SkillData 99999", "Titles", "Kites", "Weather"})
        EXPECT_THAT(log, testing::HasSubstr(lost));

    const Answers told = LookAbout(server, {"rowan", "x"});
    EXPECT_THAT(told.at(std::string(Protocol::JOIN_GAME_MAP->Key) + " 1"), testing::HasSubstr("Rowan"));
    server.Do([&](World& world) {
        const Belongings& own = world.accounts.at("rowan").Of<Belongings>();
        EXPECT_EQ(own.blueDia, 5);
        EXPECT_EQ(own.characters.front().items.size(), 1);
        EXPECT_EQ(own.characters.front().map, 101);
        EXPECT_LT(own.characters.front().hp, 1000)
            << "higher health is possible only in a match, during which the server was killed";
    });
}

/// One of each thing that players had saved by the end of 2026. If you rename a field here or change its type, they
/// lose it.
TEST_F(PersistenceTest, OlderSavedWorldsAreStillReadable) {
    Json saved = Json::Parse(ReadFile("tests/sample/EarlierWorld.json"));
    std::string log;
    PlatformLog::SetReceiver([&](LogKind, std::string_view line) { log += std::string(line) + '\n'; });
    server.Do([&](World& world) { world.Restore(saved.Set("at", world.Now())); });
    PlatformLog::SetReceiver(nullptr);
    EXPECT_EQ(log, "") << "players lose this data; if that is intended, delete it from EarlierWorld.json";
}

} // namespace
