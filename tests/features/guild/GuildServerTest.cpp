/*
 * Plays bots against the sample server and checks its guild rules by the answers they get, with no
 * client windows involved. Ask sends a request and returns its reply, CodeOf tells whether it was
 * accepted, and With reaches into the server's state to set up or check what would take long by
 * requests alone. The steps within a test build on each other: points, coins, items and the crop
 * carry over from one request to the next.
 */
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "sample/server/guild/Guilds.h"
#include "tests/support/FieldTest.h"

using testing::ElementsAre;

/// The sample server's rules for guilds, tested with other players.
class GuildServerTest : public OnlineTest {
protected:
    // Founding costs 100,000 of the gold. Item 3004 is the seed, 3005 feeds the crop and 3022
    // speeds it up; the crop test depends on there being exactly 20 of 3005.
    static Hero Founder() {
        return {.name = "Isa", .level = 40, .gold = 500'000, .items = {{3004, 1}, {3005, 20}, {3021, 1}, {3022, 2}}};
    }
    // A reply without "0" counts as a success, which is code 1.
    static uint8_t CodeOf(const Record& reply) { return reply->ContainsKey("0") ? reply->GetByte("0") : uint8_t{1}; }
    static Record Founding(const std::string& name) {
        return Keys({{"1", name},
                     {"2", uint8_t{1}},
                     {"3", uint8_t{2}},
                     {"4", uint8_t{3}},
                     {"5", uint8_t{4}},
                     {"6", uint8_t{0}},
                     {"7", std::string("Hi")}});
    }
    // The bot must be online and in a guild, as both lookups are dereferenced unchecked.
    void With(const FieldBot& bot, const std::function<void(::User&, ServerGuild&)>& work) {
        server.Do([&](World& world) { work(*WhoPlays(world, bot.cid), *Guilds::In(world).Of(bot.cid)); });
    }
    // Requests name an item by its serial, not by its id. The result is 0 if the bot has no such
    // item.
    int64_t SerialOf(const FieldBot& bot, int itemId) {
        int64_t serial = 0;
        With(bot, [&](::User& user, ServerGuild&) {
            for (const OwnedItem& each : PlayedBy(user).items)
                if (each.id == itemId) serial = each.serial;
        });
        return serial;
    }
};

TEST_F(GuildServerTest, ThreeDailyQuestsGivePointsAndCoins) {
    FieldBot isa(server, Founder());
    EXPECT_EQ(isa.Ask(Protocol::GUILD_CREATE, Founding("Owls"))->GetInt("2"), 400'000);
    // No quest is done yet, so there is nothing to collect.
    EXPECT_NE(CodeOf(isa.Ask(Protocol::GUILD_QUEST_REWARD)), 1);
    std::vector<int> next;
    // The types follow the order of the guild's quests, and ten counts are enough to finish each.
    // The reply's "7" names the quest that comes next, or -1 after the third.
    for (const auto type : {eQuestCompleteType::HUNT, eQuestCompleteType::GATHERING, eQuestCompleteType::PLAY_PVP}) {
        With(isa, [&](::User& user, ServerGuild&) {
            GSObject message;
            for (int i = 0; i < 10; i++) CountForGuild(user, type, message);
        });
        next.push_back(isa.Ask(Protocol::GUILD_QUEST_REWARD)->GetInt("7"));
    }
    EXPECT_THAT(next, ElementsAre(2, 3, -1));
    // Joining the map again returns the player's guild as the server now has it, with the totals
    // of all three rewards.
    const Record own = isa.Ask(Protocol::JOIN_GAME_MAP, Keys({{"1", isa.cid}}))->GetGSObject("1")->GetGSObject("g");
    EXPECT_EQ(own->GetInt("6"), 25);
    EXPECT_EQ(own->GetInt("7"), 100);
    EXPECT_EQ(own->GetShort("11"), -1);
}

TEST_F(GuildServerTest, SkillsAndPurchasesAreCheckedAndPaid) {
    FieldBot isa(server, Founder());
    isa.Ask(Protocol::GUILD_CREATE, Founding("Owls"));
    const auto learn = [&](int id) { return isa.Ask(Protocol::GUILD_SKILL_LEVELUP, Keys({{"1", id}})); };
    EXPECT_NE(CodeOf(learn(11)), 1) << "the guild has no points yet";
    With(isa, [](::User& user, ServerGuild& guild) {
        guild.points = 150;
        Guilds::In(user.world).coins[PlayedBy(user).cid] = 100;
    });
    EXPECT_NE(CodeOf(learn(12)), 1) << "the first level must be learned first";
    // The skill costs 100 of the 150 points.
    EXPECT_EQ(learn(11)->GetInt("2"), 50);
    EXPECT_THAT(isa.Ask(Protocol::GUILD_SKILL_LIST)->GetIntArray("1"), ElementsAre(11));

    const auto buy = [&](int id) { return isa.Ask(Protocol::GUILD_SHOP_BUY, Keys({{"1", id}})); };
    EXPECT_EQ(buy(1)->GetGSArray("1")->Size(), 1u);
    EXPECT_NE(CodeOf(buy(2)), 1) << "only guilds of chaos can buy this";
    EXPECT_NE(CodeOf(buy(25)), 1) << "the guild's level is too low for this";
    EXPECT_EQ(CodeOf(buy(3)), 1);
    EXPECT_EQ(CodeOf(buy(3)), ResultCode::BUY_LIMITED->Key);
    // The two purchases that went through cost 40 coins together; the refused ones cost nothing.
    With(isa, [](::User& user, ServerGuild&) { EXPECT_EQ(Guilds::In(user.world).coins[PlayedBy(user).cid], 60); });
}

TEST_F(GuildServerTest, CropIsPlantedFedSpedUpAndHarvested) {
    FieldBot isa(server, Founder());
    isa.Ask(Protocol::GUILD_CREATE, Founding("Owls"));
    FieldBot corin(server, {.name = "Corin", .level = 20});
    server.Do([&](World& world) { Guilds::In(world).Admit(world, *Guilds::In(world).Find("Owls"), corin.cid); });
    // Without a crop, the reply has no "1".
    EXPECT_FALSE(isa.Ask(Protocol::REQUEST_GUILD_CROPS_INFO)->ContainsKey("1"));
    const auto planted = isa.Ask(Protocol::REQUEST_GUILD_CROPS_SEED, Keys({{"1", SerialOf(isa, 3004)}}));
    EXPECT_EQ(planted->GetLong("6"), 120 * 60);
    // The other members are told of the planting without asking.
    EXPECT_EQ(corin.Await(Protocol::REQUEST_GUILD_CROPS_CHANGE)->GetByte("1"), 10);
    // Each item gives 10: 15 of them make 150 and leave 5, too few for the same request again.
    const auto fed = isa.Ask(Protocol::REQUEST_GUILD_CROPS_GROWTH_UP, Keys({{"1", SerialOf(isa, 3005)}, {"2", 15}}));
    EXPECT_EQ(fed->GetInt("2"), 150);
    EXPECT_NE(CodeOf(isa.Ask(Protocol::REQUEST_GUILD_CROPS_GROWTH_UP, Keys({{"1", SerialOf(isa, 3005)}, {"2", 15}}))),
              1);
    // One item lifts 295 to 305, which is enough, so the other two of the three offered aren't
    // used.
    With(isa, [](::User&, ServerGuild& guild) { guild.crop->exp = 295; });
    EXPECT_EQ(
        isa.Ask(Protocol::REQUEST_GUILD_CROPS_GROWTH_UP, Keys({{"1", SerialOf(isa, 3005)}, {"2", 3}}))->GetInt("2"),
        305)
        << "it uses up no more than the crop needs";
    // The item takes 30 minutes off the 120.
    EXPECT_EQ(isa.Ask(Protocol::REQUEST_GUILD_CROPS_SPEED_UP, Keys({{"1", SerialOf(isa, 3022)}}))->GetLong("4"),
              90 * 60);
    EXPECT_NE(CodeOf(isa.Ask(Protocol::REQUEST_GUILD_CROPS_HARVEST)), 1) << "the crop isn't ripe";
    // One minute more than the 90 that are left, so the crop is ripe. Corin has to ask before Isa,
    // while there is still a harvest to start.
    server.AdvanceTo(Clock::UtcMilliseconds() + 91 * 60'000);
    EXPECT_NE(CodeOf(corin.Ask(Protocol::REQUEST_GUILD_CROPS_HARVEST)), 1)
        << "only the guild's master can start the harvest";
    EXPECT_EQ(CodeOf(isa.Ask(Protocol::REQUEST_GUILD_CROPS_HARVEST)), 1);
    // The crop isn't removed by the harvest; the reply still describes it.
    EXPECT_EQ(isa.Ask(Protocol::REQUEST_GUILD_CROPS_INFO)->GetGSObject("1")->GetByte("1"), 2);
    isa.Send(Protocol::REQUEST_GUILD_CROPS_TOTAL_RANK, Keys({{"1", 0}}));
    // 15 + 1 items were used at 10 each, which makes 160. The experience set by hand above isn't
    // part of it.
    EXPECT_EQ(isa.Await(Protocol::REQUEST_GUILD_CROPS_TOTAL_RANK)->GetGSArray("2")->Get(0).GetGSObject()->GetInt("7"),
              160);
}
