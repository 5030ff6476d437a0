/*
 * Checks what belonging to a guild changes elsewhere in the game: chat, the online list, fighting
 * stats, sale prices and the names above characters. A test joins as the player first, because
 * OnServer works on that player's user. It then changes guilds on the server, waits for the client
 * to take in the news, and reads the client's singletons or its windows.
 */
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/chat/ChatCommands.h"
#include "game/chat/ChattingUI.h"
#include "game/guild/GuildManager.h"
#include "game/hud/BattleFieldUI.h"
#include "sample/server/field/TownBots.h"
#include "sample/server/guild/Guilds.h"
#include "tests/support/FieldTest.h"

using testing::HasSubstr;

/// How guilds affect the rest of the game.
class GuildNeighboursTest : public FieldTest {
protected:
    static GuildManager& Guild() { return *GuildManager::Instance(); }
    // Founds the guild in the name of `master` and then admits the player, so the player is an
    // ordinary member and the other one leads. The wait gives the client time to learn of it
    // before a test reads anything.
    void EnterGuildOf(const FieldBot& master) {
        OnServer([&](::User& user) {
            auto& all = Guilds::In(user.world);
            GuildEmblem emblem;
            emblem.icon = 2;
            emblem.iconColor = 3;
            emblem.bg = 5;
            emblem.bgColor = 1;
            all.Admit(user.world, all.Found(user.world, master.cid, "Owls", emblem, "Hi"), PlayedBy(user).cid);
        });
        Wait(0.4);
    }
};

TEST_F(GuildNeighboursTest, MembersCanChatAndSeeWhoIsOnline) {
    Join({.level = 30});
    FieldBot isa(server, {.name = "Isa", .level = 40});
    EnterGuildOf(isa);
    isa.Send(Protocol::GUILD_ROOM_CHAT, Keys({{"1", std::string("Hello owls!")}}));
    isa.Settle();
    Wait(0.3);
    ChatCommands::Chat_RequestGuildChat("Hi, Isa!");
    Settle();
    isa.Settle();
    EXPECT_EQ(isa.Await(Protocol::GUILD_ROOM_CHAT)->GetString("3"), "Hi, Isa!");
    EXPECT_EQ(BattleFieldUI::Instance()->m_ChattingUI->lists.g_MainChatList.back()->m_Data.m_strChat, "Hello owls!");
    Guild().TryUpdateOnlineList();
    Wait(0.2);
    // The player isn't listed, only the others who are online. The size is asserted because the
    // next line reads element 0.
    ASSERT_EQ(Guild().OnlineGuildMemberList.size(), 1u);
    EXPECT_EQ(Guild().OnlineGuildMemberList[0].name, "Isa");
    // A second request so soon after the first is turned down.
    EXPECT_FALSE(Guild().TryUpdateOnlineList());
}

TEST_F(GuildNeighboursTest, TownGuildAdmitsEveryoneAndABotApplies) {
    TownBots townBots(server);
    Join({.level = 30, .gold = 200'000});
    Tap("Menu");
    Tap("People");
    Tap("Guild");
    Wait(0.3);
    Tap("Search");
    Type("inputText", "Brookfield Band");
    Tap("OK");
    Wait(0.2);
    Tap("Join");
    Tap("OK");
    Wait(2);
    EXPECT_EQ(Own().GuildName, "Brookfield Band");
    Tap("People");
    Tap("Guild");
    Tap("Members");
    Wait(0.3);
    // Scrolling down brings in further pages of members; the full count of 14 is checked only
    // after that.
    for (int i = 0; i < 8; i++) Drag("GuildMembers/scrollArea", {0, 180});
    EXPECT_EQ(Guild().MemberList().size(), 14u);
    Tap("leaveButton");
    Tap("OK");
    Wait(0.3);

    OnServer([](::User& user) {
        auto& all = Guilds::In(user.world);
        all.Found(user.world, PlayedBy(user).cid, "Owls", GuildEmblem(), "Hi");
        ShowGuildOf(user.world, PlayedBy(user).cid);
    });
    for (int i = 0; i < 3; i++) {
        townBots.Step();
        Wait(0.1);
    }
    // Three steps of the bots leave exactly one application waiting.
    OnServer([](::User& user) { EXPECT_EQ(Guilds::In(user.world).applications.size(), 1u); });
}

TEST_F(GuildNeighboursTest, GuildSkillsCountImmediately) {
    Join({.level = 30});
    FieldBot isa(server, {.name = "Isa", .level = 40});
    // The numbers are ids of skills, not strengths: 41 turns a price of 1000 into 1050, and 15
    // adds 0.08 to the damage multiplier. They are set before Admit, so the guild already has them
    // when the player enters.
    OnServer([&](::User& user) {
        Guilds::In(user.world).Found(user.world, isa.cid, "Owls", GuildEmblem(), "Hi").skills = {
            {GuildSkillType::ATK_PER, 15}, {GuildSkillType::ITEM_SELL_ELLY_SALE, 41}};
        Guilds::In(user.world).Admit(user.world, *Guilds::In(user.world).Find("Owls"), PlayedBy(user).cid);
    });
    Wait(0.5);
    EXPECT_FLOAT_EQ(CharacterManager::Instance()->MyStats()->RealStat().MaxDamageMultipler, 0.08f);
    EXPECT_EQ(Guild().GetApplySellPrice(1000), 1050);
}

TEST_F(GuildNeighboursTest, GuildNamesAreVisibleToEveryone) {
    Join({.level = 30, .x = 600});
    FieldBot isa(server, {.name = "Isa", .level = 40, .x = 760, .y = 800});
    EnterGuildOf(isa);
    OnServer([&](::User& user) { ShowGuildOf(user.world, isa.cid); });
    Wait(1);
    Picture("guild_both_plates");
    EXPECT_TRUE(Sees("<Owls>"));
    EXPECT_EQ(CharacterManager::Instance()->GetUserCharacterData(isa.cid)->GuildName, "Owls");
    Tap("Menu");
    Tap("Character");
    Wait(0.5);
    Picture("guild_sheet");
}
