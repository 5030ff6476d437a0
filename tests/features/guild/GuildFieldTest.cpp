#include "tests/features/guild/GuildFieldTest.h"

#include "game/character/player/CharacterUI.h"
#include "game/gauges/FieldPlayerUI.h"
#include "game/guild/GuildType.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "sample/server/guild/Neighbours.h"
#include "tests/support/ground/Mutated.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/items/UserItemData.h"
#include "user/records/DCharSimpleInfo.h"

using testing::ElementsAre, testing::HasSubstr, testing::Not;

TEST_F(GuildFieldTest, PlayerCanFindAndJoinAGuild) {
    Join(Rich());
    FieldBot isa(server, {.name = "Isa", .level = 40});
    OnServer([&](::User& user) {
        SettleGuilds(user.world, isa.cid);
        Guilds::In(user.world).Find("Brookfield Band")->admitsAtOnce = false;
        Guilds::In(user.world).all.remove_if([](const ServerGuild& each) {
            return each.id < 18;
        }); // so that all guilds fit in the list
    });
    OpenGuild();
    Picture("guild_none");
    const std::pair<const char*, const char*> refusals[] = {
        {"A", "at least two letters"}, {"A!b", "can't be used"}, {"Nowhere", "There is no such guild."}};
    for (const auto& [name, why] : refusals) {
        Tap("Search");
        Type("inputText", name);
        Tap("OK");
        WaitFor(why);
        Tap("OK");
    }

    Tap(Target("Show").Nth(0));
    Wait(0.3);
    Picture("guild_recommended");
    ScrollTo("Brookfield Band", "recommendUI/scrollArea");
    Tap(Target("Details").Beside("Brookfield Band"));
    Wait(0.2);
    Picture("guild_found");
    EXPECT_THAT(Read("summary"), HasSubstr("13/30 members"));
    Tap("Join");
    WaitFor("Ask Brookfield Band");
    Tap("OK");
    WaitFor("Your request is on its way.");
    Wait(2);
    EXPECT_NE(WhyNot("joinButton"), "");
    Back();
    Back();
    Tap(Target("Show").Nth(1));
    Wait(0.3);
    Picture("guild_requests");
    Tap("Withdraw");
    WaitFor("You haven't asked any guild.");

    Back();
    Tap(Target("Show").Nth(0));
    Wait(0.3);
    ScrollTo("Brookfield Band", "recommendUI/scrollArea");
    Tap(Target("Join").Beside("Brookfield Band"));
    Tap("OK");
    Wait(2);
    // the guild was founded after Isa had appeared, so the client wasn't told its name
    Seen(isa.cid)->userCharacterData->GuildName = "Brookfield Band";
    const auto applicants = isa.Ask(Protocol::GUILD_REQUEST_LIST)->GetGSArray("1");
    ASSERT_EQ(applicants->Size(), 1u);
    isa.Ask(Protocol::GUILD_REQUEST_PROC,
            Keys({{"1", applicants->Get(0).GetGSObject()->GetInt("1")}, {"2", uint8_t{1}}}));
    Wait(0.5);
    ASSERT_TRUE(Guild().g_ClientHasGuild());
    EXPECT_EQ(Own().GuildName, "Brookfield Band");
    const auto master = Seen(isa.cid)->charUIManager->playerFieldUI;
    EXPECT_EQ(master->charcterName->FontColorTop(), master->guildColor);
    Back();
    Wait(0.3);
    Picture("guild_plates");
    EXPECT_TRUE(Sees("Welcome, new member!"));
    OpenGuild();
    Picture("guild_member");
    for (const char* button : {"requestsButton", "emblemButton", "Save"}) EXPECT_NE(WhyNot(button), "") << button;
}

TEST_F(GuildFieldTest, GuildIsFoundedOnlyWithValidInput) {
    Join(Rich());
    FieldBot isa(server, {.name = "Isa", .level = 40});
    OnServer([&](::User& user) { SettleGuilds(user.world, isa.cid); });
    OpenGuild();
    Tap(Target("Create").Beside("Gather your friends"));
    Wait(0.2);
    Picture("guild_types");
    Tap(Target("Choose").Beside("Harmony"));
    Wait(0.2);
    const struct {
        const char *name, *introduction, *why;
    } refusals[] = {{"", "Hi", "at least two letters"},
                    {"O", "Hi", "at least two letters"},
                    {"O;wls", "Hi", "can't be used"},
                    {"Owls", "", "1 to 64 letters"},
                    {"Owls", "Hi, you", "without commas"},
                    {"Owls", "Hi", "Choose shape and colour"}};
    for (const auto& each : refusals) {
        Type("nameInput", each.name);
        Type("introductionInput", each.introduction);
        Tap("foundButton");
        WaitFor(each.why);
        Tap("OK");
    }
    Type("introductionInput", "We hunt at night. Everybody is welcome who can be quiet!");
    for (const char* row : {"groundShapes", "groundColors", "markShapes", "markColors"})
        Tap(Target(std::string(row) + "/EmblemCell").Nth(row[0] == 'g' ? 4 : 3));
    Picture("guild_create");
    Type("nameInput", "Old Oak");
    Tap("foundButton");
    WaitFor("Create the guild Old Oak?");
    Tap("OK");
    WaitFor("There is a guild of that name already.");
    Tap("OK");
    Type("nameInput", "Owls");
    Tap("foundButton");
    Wait(0.3);
    Picture("guild_price");
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Own().Gold(), 900'000);
    ASSERT_TRUE(Guild().g_ClientHasGuild());
    EXPECT_EQ(GetGuildEType(Guild().MyGuild()->GuildEmblem()), E_GUILD_TYPE::HARMONY);
    isa.Settle();
    const auto told = isa.Await(Protocol::GUILD_JOIN_BROADCAST);
    EXPECT_EQ(told->GetString("2"), "Owls");
    Picture("guild_master"); // the new guild's window has opened by itself
    EXPECT_THAT(Read("summary"), HasSubstr("LV.1  Owls"));
}

TEST_F(GuildFieldTest, MasterAdmitsRefusesPromotesAndLeaves) {
    Join(Rich());
    HaveGuild();
    HaveMembers(12);
    FieldBot isa(server, {.name = "Isa", .level = 40}), corin(server, {.name = "Corin", .job = 4, .level = 20});
    const int id = Guild().MyGuild()->GuildInfo.id;
    isa.Ask(Protocol::GUILD_JOIN_REQUEST, Keys({{"1", id}}));
    WaitFor("wants to join"); // the notice at the edge of the screen
    corin.Ask(Protocol::GUILD_JOIN_REQUEST, Keys({{"1", id}}));
    Wait(0.5);
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::GUILD));
    OpenGuild();
    Tap("Requests");
    Wait(0.3);
    Picture("guild_applicants");
    Tap(Target("Admit").Beside("Isa"));
    Wait(2);
    Tap(Target("Refuse").Beside("Corin"));
    Wait(2);
    EXPECT_TRUE(Sees("Nobody is waiting."));
    Tap("CloseButton");
    Tap("Members");
    Wait(0.4);
    Picture("guild_members");
    InGuild([&](World& world, ServerGuild& guild) { guild.attendance[ServerDay(world)].insert(isa.cid); });
    EXPECT_EQ(Read("m_memberCntT"), "2 / 14");
    EXPECT_EQ(Guild().MemberList().size(), 10u);
    for (int i = 0; i < 3; i++) Drag("GuildMembers/scrollArea", {0, 180});
    Wait(0.3);
    EXPECT_EQ(Guild().MemberList().size(), 14u);
    ScrollTo("Isa", "GuildMembers/scrollArea");
    Tap(Target("m_btnInviteParty").Beside("Isa"));
    Wait(0.3);
    isa.Await(Protocol::RESULT_PARTY_REQUEST);
    Back();
    Wait(0.3); // closes the party window that the invitation has opened
    EXPECT_NE(WhyNot(Target("m_btnInviteParty").Beside("Isa")), "") << "an invitation is still waiting for its answer";
    Tap(Target("Detail").Beside("Isa"));
    Wait(0.6);
    Tap("changePosition");
    Wait(0.2);
    Picture("guild_position");
    EXPECT_FALSE(CanTap("OK")) << "no position is chosen yet";
    Tap("Vice master");
    Tap("OK");
    Wait(0.1);
    Picture("guild_position_confirm");
    Tap("OK");
    WaitFor("is a vice master now.");
    Tap("OK");
    Wait(0.2);
    InGuild([&](World&, ServerGuild& guild) { EXPECT_EQ(guild.Find(isa.cid)->position, eGuildPosition::ViceMaster); });
    Tap("changePosition");
    Tap("Vice master");
    Tap("OK");
    Tap("OK");
    WaitFor("isn't free for this member");
    Tap("OK");
    Tap("changePosition");
    Tap("Member");
    Tap("OK");
    Tap("OK");
    WaitFor("ordinary member again");
    Tap("OK");
    Tap("CloseButton");
    Wait(0.2);

    Tap(Target("Delete").Beside("M9"));
    WaitFor("Remove M9");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Read("m_memberCntT"), "2 / 13");
    EXPECT_TRUE(Sees("13/30 members"));
    ScrollTo("Isa", "GuildMembers/scrollArea");
    Tap(Target("Detail").Beside("Isa"));
    Wait(0.6);
    Tap("changePosition");
    Tap("Guild master");
    Tap("OK");
    Tap("OK");
    WaitFor("Isa is the guild master now.");
    Wait(2);
    EXPECT_NE(WhyNot("changePosition"), "");
    Tap("CloseButton");
    Wait(0.3);
    EXPECT_NE(WhyNot("Delete"), "");
    Picture("guild_former_master");
    EXPECT_EQ(WhyNot("leaveButton"), "");
    for (const char* button : {"requestsButton", "emblemButton", "Save"}) EXPECT_NE(WhyNot(button), "") << button;
    Tap("leaveButton");
    Tap("OK");
    Wait(0.4);
    EXPECT_FALSE(Guild().g_ClientHasGuild());
    EXPECT_EQ(Own().GuildName, "");
    OpenGuild();
    Tap(Target("Show").Nth(0));
    Wait(0.3);
    Tap("Join");
    WaitFor("You left a guild not long ago.");
    Tap("OK");
}

TEST_F(GuildFieldTest, OpenWindowShowsOtherMembersActions) {
    Join(Rich());
    HaveGuild();
    FieldBot isa(server, {.name = "Isa", .level = 40});
    OpenGuild();
    Tap("Members");
    Wait(0.4);
    EXPECT_EQ(Read("m_memberCntT"), "1 / 1");
    InGuild([&](World& world, ServerGuild& guild) { Guilds::In(world).Admit(world, guild, isa.cid); });
    Wait(0.5);
    EXPECT_EQ(Read("m_memberCntT"), "2 / 2");
    bool takesInput = true;
    InGuild([&](World& world, ServerGuild& guild) { guild.Donate(world, isa.cid, 20); });
    const auto hasHeard = [&] {
        takesInput &= Kit2dUIManager::Instance()->InputFinalEnabled();
        return Sees("20 / 100");
    };
    for (int i = 0; i < 100 && !hasHeard(); i++) Wait(0.05);
    EXPECT_TRUE(Sees("20 / 100"));
    EXPECT_TRUE(takesInput) << "the player may be fighting, so their input must not be blocked";
    isa.Ask(Protocol::GUILD_OUT);
    Wait(0.5);
    EXPECT_EQ(Read("m_memberCntT"), "1 / 1");
    EXPECT_EQ(Guild().MemberList().size(), 1u);
}

TEST_F(GuildFieldTest, OpenWindowShowsWhatTheMasterWrites) {
    Join(Rich());
    HaveGuild();
    FieldBot isa(server, {.name = "Isa", .level = 40});
    InGuild([&](World& world, ServerGuild& guild) {
        Guilds::In(world).Admit(world, guild, isa.cid);
        guild.Find(Own().CID)->position = eGuildPosition::Member;
        guild.Find(isa.cid)->position = eGuildPosition::Master;
    });
    OpenGuild();
    Tap("Board");
    Wait(0.4);
    isa.Ask(Protocol::GUILD_CHANGE_NOTICE, Keys({{"1", std::string("The tower at nine!")}}));
    Wait(0.5);
    EXPECT_THAT(Read("noticeSlot"), HasSubstr("The tower at nine!"));
    isa.Ask(Protocol::GUILD_CHANGE_INTO, Keys({{"1", std::string("We climb towers.")}}));
    Wait(0.5);
    EXPECT_TRUE(Sees("We climb towers."));

    const auto write = [&](const std::string& text) {
        return isa.Ask(Protocol::GUILD_BOARD_WRITE, Keys({{"1", text}}))->GetInt("1");
    };
    const auto remove = [&](int post) {
        isa.Ask(Protocol::GUILD_BOARD_DELETE, Keys({{"1", post}}));
        Wait(0.5);
    };
    write("Who comes along?");
    const int mistake = write("The tower at ten!");
    Wait(0.5);
    EXPECT_TRUE(Sees("The tower at ten!"));
    remove(mistake);
    EXPECT_FALSE(Sees("The tower at ten!"));
    EXPECT_TRUE(Sees("Who comes along?"));
    Picture("guild_post_deleted");

    for (int i = 0; i < 12; i++) write("Post " + std::to_string(i));
    const int last = write("Last post");
    Wait(0.5);
    for (int i = 0; i < 4; i++) Drag("GuildBoard/scrollArea", {0, 180});
    Wait(0.2);
    const size_t loaded = Guild().GuildBoardList().size();
    EXPECT_GT(loaded, 10u);
    remove(last);
    EXPECT_EQ(Guild().GuildBoardList().size(), loaded) << "the player is reading older posts";
}

TEST_F(GuildFieldTest, NewestPostsStayWhenTheGuildChangesWhileOlderOnesLoad) {
    Join(Rich());
    HaveGuild();
    InGuild([](World& world, ServerGuild& guild) {
        for (int i = 0; i < 25; i++) guild.Write(world, FindCharacter(world, guild.members[0].cid), std::to_string(i));
    });
    OpenGuild();
    Tap("Board");
    Wait(0.5);
    OnServer([](::User& user) { user.Lag(); });
    InGuild([](World& world, ServerGuild& guild) { guild.TellOfChange(world); });
    Wait(0.1);
    Guild().LoadMoreGuildBoard();
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(0.5);
    EXPECT_EQ(Guild().GuildBoardList().size(), 20u);
    EXPECT_EQ(Guild().GuildBoardList().front().msg, "24");
}

/// News about other players must never block the input, even on a slow connection: the player may be fighting.
TEST_F(GuildFieldTest, NewsAboutOthersNeverBlocksInput) {
    Join(Rich());
    FieldBot isa(server, {.name = "Isa", .level = 40}), tom(server, {.name = "Tom", .level = 40});
    const auto expectFree = [&](const char* what, const std::function<void()>& others) {
        OnServer([](::User& user) { user.Lag(); });
        others();
        for (int i = 0; i < 4; i++) {
            Wait(0.1);
            EXPECT_FALSE(Masked()) << what << " blocks the input, at answer " << i;
            OnServer([](::User& user) {
                user.CatchUp();
                user.Lag();
            });
        }
        OnServer([](::User& user) { user.CatchUp(); });
        Wait(0.3);
    };
    expectFree("admitted", [&] { HaveGuild(); });
    Wait(5);
    OpenGuild();
    Tap("Members");
    Wait(0.4);
    expectFree("a new member", [&] {
        InGuild([&](World& world, ServerGuild& guild) { Guilds::In(world).Admit(world, guild, isa.cid); });
    });
    EXPECT_EQ(Read("m_memberCntT"), "2 / 2");
    Tap("Board");
    Wait(0.4);
    expectFree("a post", [&] { isa.Ask(Protocol::GUILD_BOARD_WRITE, Keys({{"1", std::string("Good morning!")}})); });
    EXPECT_TRUE(Sees("Good morning!"));
    Tap("requestsButton");
    Wait(0.4);
    expectFree("an applicant", [&] {
        tom.Ask(Protocol::GUILD_JOIN_REQUEST, Keys({{"1", Guild().MyGuild()->GuildInfo.id}}));
    });
    EXPECT_TRUE(Sees("LV.40 Tom"));
    expectFree("midnight", [&] {
        DayResetAction()();
        Wait(2.1);
    });
}

TEST_F(GuildFieldTest, SeveralRequestsCanBeWithdrawnInARow) {
    Join(Rich());
    FieldBot isa(server, {.name = "Isa", .level = 40});
    OnServer([&](::User& user) {
        SettleGuilds(user.world, isa.cid);
        for (const int guild : {1, 2})
            Guilds::In(user.world).applications.push_back({guild, PlayedBy(user).cid, guild});
    });
    OpenGuild();
    Tap(Target("Show").Nth(1));
    Wait(0.4);
    OnServer([](::User& user) { user.Lag(); });
    for (const Vector2 button : {PlaceOf(Target("Withdraw").Nth(0)), PlaceOf(Target("Withdraw").Nth(1))}) {
        TapAt(button);
        Wait(0.1);
    }
    OnServer([](::User& user) { user.CatchUp(); });
    WaitFor("You haven't asked any guild.");
}

TEST_F(GuildFieldTest, MemberCountIsCorrectIfThePlayerIsNotOnTheFirstPage) {
    Join(Rich());
    HaveGuild();
    HaveMembers(40);
    InGuild([](World& world, ServerGuild& guild) { // another member is the leader, and the player joined last
        std::swap(guild.members.front().position, guild.members.back().position);
        std::ranges::rotate(guild.members, guild.members.begin() + 1);
        guild.TellOfChange(world);
    });
    Wait(0.5);
    OpenGuild();
    Tap("Members");
    Wait(0.4);
    ASSERT_FALSE(Guild().Members.Find(Own().CID));
    EXPECT_EQ(Guild().TotalMemberNumber(), 41);
    InGuild([](World& world, ServerGuild& guild) {
        Guilds::In(world).Remove(world, guild, int{guild.members.front().cid});
    });
    Wait(0.5);
    EXPECT_EQ(Guild().TotalMemberNumber(), 40);
}

TEST_F(GuildFieldTest, RemovedMemberIsNotCountedAsOnline) {
    Join(Rich());
    HaveGuild();
    FieldBot isa(server, {.name = "Isa", .level = 40});
    InGuild([&](World& world, ServerGuild& guild) { Guilds::In(world).Admit(world, guild, isa.cid); });
    HaveMembers(12);
    OpenGuild();
    Tap("Members");
    Wait(0.4);
    EXPECT_EQ(Read("m_memberCntT"), "2 / 14");
    Tap(Target("Delete").Beside("Isa"));
    Tap("OK");
    Wait(0.4);
    EXPECT_EQ(Read("m_memberCntT"), "1 / 13");
}

TEST_F(GuildFieldTest, LongestIntroductionDoesNotCoverButtons) {
    Join(Rich());
    HaveGuild();
    HaveMembers(1);
    for (const bool leads : {true, false}) {
        InGuild([=](World& world, ServerGuild& guild) {
            guild.introduction = "함께 사냥하고 던전을 도는 길드입니다. 초보도 환영하니 "
                                 "부담 없이 들어오세요. 매일 저녁 광장에서 모여 놀아요!!!";
            guild.members[leads].position = eGuildPosition::Member;
            guild.members[!leads].position = eGuildPosition::Master;
            guild.TellOfChange(world);
        });
        Wait(0.5);
        OpenGuild();
        Picture(leads ? "guild_long_introduction" : "guild_long_introduction_read");
        Tap("CloseButton");
    }
}

TEST_F(GuildFieldTest, MasterChangesIntroductionAndEmblem) {
    Join(Rich());
    OnServer([](::User& user) { Belongings::Of(user).freeDia = 500; });
    AccountDataManager::Instance()->SetFreeDia(500);
    HaveGuild();
    OpenGuild();
    Type("introductionInput", "Hi, you");
    Tap("Save");
    WaitFor("without commas");
    Tap("OK");
    Type("introductionInput", "Come [f99] in!");
    Tap("Save");
    Wait(0.2);
    EXPECT_EQ(Guild().MyGuild()->GuildInfo.introduction, "Come [f99] in!");

    Tap("emblemButton");
    Wait(0.2);
    Tap("changeButton");
    WaitFor("Choose shape and colour");
    Tap("OK");
    const std::pair<const char*, int> own[] = {
        {"groundShapes", 3}, {"groundColors", 5}, {"markShapes", 2}, {"markColors", 3}};
    for (const auto& [row, number] : own) Tap(Target(std::string(row) + "/EmblemCell").Nth(number));
    Tap("changeButton");
    WaitFor("your guild's emblem already");
    Tap("OK");
    Tap(Target("markShapes/EmblemCell").Nth(6));
    Picture("guild_emblem");
    EXPECT_EQ(Guild().MyGuild()->GuildEmblem().icon, 2) << "the new emblem is only a preview";
    Tap("changeButton");
    WaitFor("Give the guild this emblem?");
    Tap("OK");
    Wait(0.4);
    EXPECT_EQ(Guild().MyGuild()->GuildEmblem().icon, 6);
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), 400);
    InGuild([](World&, ServerGuild& guild) { EXPECT_EQ(guild.emblem.icon, 6); });
    EXPECT_TRUE(Sees("Attendance"));
}

TEST_F(GuildFieldTest, PortraitLeaveButtonIsFarFromOthers) {
    Join(Rich());
    HaveGuild();
    HaveMembers(13);
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    OpenGuild();
    const Vector2 leave = PlaceOf("leaveButton");
    for (const char* other : {"requestsButton", "searchButton", "emblemButton", "Save"})
        EXPECT_GT((PlaceOf(other) - leave).Length(), 150) << other;
    for (const char* tab : {"Info", "Member", "Quest", "Skill", "Board", "Crop"}) {
        Tap(std::string(tab) + "Tab");
        Wait(0.5);
        Picture(std::string("guild_upright_") + tab);
    }
    Tap("MemberTab");
    Wait(0.5);
    EXPECT_TRUE(Sees("M6")) << "the first page must fill the list, or it would seem to be complete";
}

TEST_F(GuildFieldTest, PostsCanBeWrittenReadAndDeleted) {
    Join(Rich());
    HaveGuild();
    HaveMembers(2);
    InGuild([](World& world, ServerGuild& guild) {
        for (int i = 0; i < 12; i++)
            guild.Write(world, FindCharacter(world, guild.members[1].cid), "Post " + std::to_string(i));
        guild.Write(world, FindCharacter(world, guild.members[1].cid), "", 30142);
    });
    Wait(11);
    OpenGuild();
    Picture("guild_unread");
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::GUILD));
    Tap("Board");
    Wait(0.3);
    Tap("Write");
    Wait(0.1);
    Type("inputText", std::string(129, 'a'));
    Tap("OK");
    WaitFor("at most 128 letters");
    Tap("OK");
    EXPECT_THAT(Read("inputText"), testing::StartsWith("aaaa")) << "the text must stay, so that it can be corrected";
    const std::string text =
        "Tonight we all go to the old cellar together [f99] and nobody stays at home alone with the cat.";
    Type("inputText", text);
    Picture("guild_writing");
    Clock::Hold(Clock::UtcMilliseconds() - 86'400'000, 0); // the phone's clock is a day behind
    Tap("OK");
    Wait(0.2);
    EXPECT_EQ(Guild().GuildBoardList().front().msg, text);
    EXPECT_GT(Guild().GuildBoardList().front().time, Guild().GuildBoardList()[1].time);
    Tap(Target("GuildBoardSlot").Nth(0));
    Wait(0.2);
    Picture("guild_board");
    Guild().OnRefreshBoard();
    Wait(0.1);
    EXPECT_TRUE(Sees("alone with the cat.")) << "an update must not close the post that is being read";
    Tap(Target("GuildBoardSlot").Nth(0));
    Wait(0.1);
    EXPECT_FALSE(Sees("alone with the cat."));
    EXPECT_TRUE(Sees("M0 has left the guild."));
    for (int i = 0; i < 4; i++) Drag("GuildBoard/scrollArea", {0, 180});
    Wait(0.2);
    EXPECT_EQ(Guild().GuildBoardList().size(), 14u);
    ScrollTo(text.substr(0, 12).c_str(), "GuildBoard/scrollArea", {0, -60});
    Tap(Target("deleteButton").Nth(0));
    WaitFor("Delete this post?");
    Tap("OK");
    Wait(0.2);
    InGuild([](World&, ServerGuild& guild) { EXPECT_EQ(guild.posts.size(), 13u); });
    Tap("noticeSlot/editButton");
    Wait(0.1);
    Type("inputText", "Attend every day!");
    Tap("OK");
    Wait(0.2);
    EXPECT_THAT(Read("noticeSlot"), HasSubstr("Attend every day!"));

    // Even with a long notice, the tabs, a post and the button stay visible.
    std::string rules;
    for (int i = 1; i <= 40; i++) rules += "Rule " + std::to_string(i) + " is to be kind. ";
    Tap("noticeSlot/editButton");
    Wait(0.1);
    Type("inputText", rules);
    Picture("guild_long_notice_writing");
    Tap("OK");
    Wait(0.2);
    Tap("noticeSlot");
    Wait(0.2);
    Picture("guild_long_notice");
    for (const char* button : {"BoardTab", "GuildBoard/scrollArea", "Write"}) EXPECT_EQ(WhyNot(button), "") << button;
    Drag("noticeArea", {0, 40});
    Wait(0.5);
    const Ref<Kit2dUIScrollableArea> notice = Scene::Find("noticeArea")->Get<Kit2dUIScrollableArea>();
    const float read = notice->Value();
    EXPECT_GT(read, 0);
    InGuild([](World& world, ServerGuild& guild) {
        guild.Write(world, FindCharacter(world, guild.members[1].cid), "News!");
    });
    InGuild([](World& world, ServerGuild& guild) { guild.TellOfChange(world); });
    Wait(0.4);
    EXPECT_TRUE(Sees("News!"));
    EXPECT_FLOAT_EQ(notice->Value(), read) << "the player is still reading the notice";
    Picture("guild_long_notice_read_on");
    EXPECT_THAT(Read("noticeSlot"), HasSubstr("Rule 40")) << "the notice is still unfolded";
    Tap("noticeSlot");
    Wait(0.2);
    EXPECT_THAT(Read("noticeSlot"), Not(HasSubstr("Rule 40")));
}

TEST_F(GuildFieldTest, AttendanceAndDonationRewardsArePaidOnceADay) {
    Join(Rich());
    HaveGuild();
    HaveMembers(6);
    InGuild([](World& world, ServerGuild& guild) {
        for (const auto& each : guild.members) guild.attendance[ServerDay(world) - 1].insert(each.cid);
        guild.Donate(world, guild.members[1].cid, 260);
    });
    Wait(11);
    OpenGuild();
    Tap("Check in");
    Wait(0.3);
    EXPECT_EQ(Read("attendCount"), "1");
    const auto memberComes = [](bool comes) {
        return [comes](World& world, ServerGuild& guild) {
            auto& today = guild.attendance[ServerDay(world)];
            comes ? void(today.insert(guild.members[1].cid)) : void(today.erase(guild.members[1].cid));
            guild.TellOfChange(world, 0);
        };
    };
    InGuild(memberComes(true));
    Wait(0.3);
    EXPECT_EQ(Read("attendCount"), "2") << "another member has attended";
    InGuild(memberComes(false));
    const int potions = Own().hp_potion;
    Tap("attendanceReward");
    Wait(0.4);
    EXPECT_EQ(Own().hp_potion, potions + 3);
    Tap("donationReward");
    Wait(0.4);
    EXPECT_EQ(Own().Gold(), 1'000'200);
    Picture("guild_today");
    Tap("donationReward");
    Wait(0.4);
    EXPECT_EQ(Guild().GuildCoin(), 10);
    for (const char* button : {"attendButton", "attendanceReward", "donationReward"})
        EXPECT_NE(WhyNot(button), "") << button;
    Tap(Target("All rewards").Nth(0));
    Wait(0.2);
    Picture("guild_attendance_rewards");
    Tap("OK");
    Tap(Target("All rewards").Nth(1));
    Wait(0.2);
    Picture("guild_donation_rewards");
    Tap("OK");

    const double left = (ServerTime().Date().AddDays(1) - ServerTime()).TotalSeconds();
    Step(left - 5);
    Wait(9);
    EXPECT_EQ(Read("attendCount"), "0");
    EXPECT_EQ(Guild().YesterdayAttendCount(), 1);
    Tap("Check in");
    Tap("attendanceReward");
    Wait(0.4);
    EXPECT_EQ(Own().Gold(), 1'000'300);
    InGuild([](World& world, ServerGuild& guild) {
        guild.Donate(world, guild.members[1].cid, 60);
        guild.TellOfChange(world);
    });
    Wait(0.3);
    Tap("donationReward");
    Wait(0.4);
    EXPECT_EQ(Own().Gold(), 1'000'500);
}

TEST_F(GuildFieldTest, AllDonationRewardsCanBeTakenTogether) {
    Join(Rich());
    HaveGuild();
    InGuild([](World& world, ServerGuild& guild) {
        guild.Donate(world, guild.members[0].cid, 260);
        guild.TellOfChange(world);
    });
    Wait(0.3);
    Guild().GetDonateRewardAll();
    Wait(0.5);
    EXPECT_EQ(Own().Gold(), 1'000'200);
    EXPECT_EQ(Guild().GuildCoin(), 10);
    Guild().GetDonateRewardAll();
    Wait(0.2);
    EXPECT_TRUE(Sees("no reward left"));
}

TEST_F(GuildFieldTest, ButtonWorksAgainAfterARefusal) {
    Join(Rich());
    HaveGuild();
    OpenGuild();
    ChangeAnswer(Protocol::GUILD_USER_ATTEND,
                 [](auto&, auto&, auto&) { throw Refused{ResultCode::PROC_GUILD_REWARD_DAY}; });
    Tap("Check in");
    Wait(0.3);
    while (Sees("OK")) {
        Tap("OK");
        Wait(0.2);
    }
    EXPECT_EQ(Read("attendCount"), "0");
    EXPECT_EQ(WhyNot("attendButton"), "");
}

TEST_F(GuildFieldTest, RemovedPlayerIsToldAndMustWaitToRejoin) {
    Join(Rich());
    FieldBot isa(server, {.name = "Isa", .level = 40});
    OnServer([&](::User& user) {
        auto& all = Guilds::In(user.world);
        all.Admit(user.world, all.Found(user.world, isa.cid, "Owls", Emblem(), "Hi"), PlayedBy(user).cid);
    });
    Wait(0.4);
    EXPECT_EQ(Own().GuildName, "Owls");
    OpenGuild();
    OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_GUILDSHOP);
    Wait(0.3);
    isa.Ask(Protocol::GUILD_MEMBER_KICK, Keys({{"1", Own().UID}, {"2", Own().CID}}));
    Wait(0.3);
    WaitFor("no longer a member");
    EXPECT_EQ(Own().GuildName, "") << "the guild's name must go even if the message isn't read";
    Tap("OK");
    Wait(0.3);
    EXPECT_FALSE(Sees("Attendance"));
    EXPECT_FALSE(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_GUILDSHOP));
    EXPECT_TRUE(Guild().MustWaitToRejoin());
    OpenGuild();
    Tap(Target("Create").Beside("Gather your friends"));
    Tap(Target("Choose").Nth(0));
    Tap("foundButton");
    WaitFor("create one a day later");
    Tap("OK");
}

TEST_F(GuildFieldTest, ViceMasterCanReplaceAnInactiveMaster) {
    Join(Rich());
    HaveGuild();
    HaveMembers(2);
    InGuild([](World& world, ServerGuild& guild) {
        guild.members[0].position = eGuildPosition::ViceMaster;
        guild.members[1].position = eGuildPosition::Master;
        guild.members[1].seenAt = world.Now() - 20 * DayLength;
        guild.TellOfChange(world);
    });
    Wait(0.3);
    OpenGuild();
    Tap("Members");
    Wait(0.2);
    EXPECT_EQ(WhyNot("requestsButton"), "");
    EXPECT_NE(WhyNot("emblemButton"), "");
    InGuild([](World& world, ServerGuild& guild) {
        std::swap(guild.members[1].position, guild.members[2].position);
        guild.members[2].seenAt = guild.members[1].seenAt;
        guild.TellOfChange(world);
    });
    Wait(0.3);
    EXPECT_EQ(Guild().MemberList().front().name, "M1") << "the open list must show the new master";
    Tap("Take over");
    WaitFor("Take over?");
    Tap("OK");
    Wait(0.4);
    Picture("guild_taken_over");
    EXPECT_TRUE(Guild().g_bIsClientMaster());
    EXPECT_EQ(WhyNot("emblemButton"), "");
    EXPECT_NE(WhyNot("takeOverButton"), "");
    EXPECT_EQ(Guild().MemberList().front().cid, Own().CID);
}

TEST_F(GuildFieldTest, OnlyKillsCountForAHuntingQuest) {
    Join(Rich());
    HaveGuild(1);
    EXPECT_EQ(Guild().guildQuestID, 11);
    OnServer([](::User& user) {
        GSObject message;
        CountForGuild(user, eQuestCompleteType::GATHERING, message);
        EXPECT_FALSE(message.ContainsKey("gq"));
        for (int i = 0; i < 25; i++) CountForGuild(user, eQuestCompleteType::HUNT, message);
        EXPECT_EQ(message.GetInt("gq"), 20);
    });
    Guild().SetQuestCount(eQuestCompleteType::GATHERING, 20);
    EXPECT_EQ(Guild().guildQuestCount, 0);
    Guild().SetQuestCount(eQuestCompleteType::HUNT, 20);
    EXPECT_TRUE(Guild().IsAvailGetGuildQuestReward());
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::GUILD));
    WaitFor("Guild quest complete"); // the notice at the edge of the screen
}

TEST_F(GuildFieldTest, GuildWindowDependsOnMembership) {
    Join(Rich());
    const auto open = [this] {
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_GUILD);
        Wait(0.4);
    };
    open();
    EXPECT_TRUE(Sees("Recommended guilds"));
    Back();
    HaveGuild();
    open();
    EXPECT_TRUE(Sees("Attendance"));
    EXPECT_FALSE(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_GUILD));
    InGuild([](World& world, ServerGuild& guild) { guild.attendance[ServerDay(world)].insert(guild.members[0].cid); });
    Tap("Members");
    Wait(0.3);
    Tap("Attend");
    Wait(0.2);
    Picture("guild_attended_on");
    EXPECT_TRUE(Sees("Attended on 2026"));
}

/// An edition in which new members can't do quests on their first day.
class SlowGuildTest : public GuildFieldTest {
protected:
    SlowGuildTest() : GuildFieldTest(Start{.edition = ProjectType::Halden_Japan}) {}
};

TEST_F(SlowGuildTest, QuestsOpenADayAfterJoining) {
    Join(Rich());
    HaveGuild();
    OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_GUILD);
    Wait(0.4);
    Tap("Quests");
    Wait(0.2);
    Picture("guild_quests_closed");
    EXPECT_TRUE(Sees("The quests open when"));
    InGuild([](World& world, ServerGuild& guild) {
        guild.members[0].joinedAt -= 2 * DayLength;
        guild.TellOfChange(world);
    });
    Wait(0.3);
    Tap("Today");
    Tap("Quests");
    Wait(0.2);
    EXPECT_FALSE(Sees("The quests open when"));
}

TEST_F(GuildFieldTest, DamagedRepliesLeaveTheWindowUsable) {
    AllowUnreadable();
    Join(Rich());
    HaveGuild();
    HaveMembers(7);
    InGuild([](World& world, ServerGuild& guild) {
        guild.Write(world, FindCharacter(world, guild.members[1].cid), "Hello!");
    });
    OpenGuild();
    std::mt19937 random(7);
    bool isDamaging = true;
    for (const Protocol* command :
         {Protocol::GUILD_MY, Protocol::GUILD_MY_MEMBER, Protocol::GUILD_BOARD_LIST, Protocol::GUILD_ATTEND_INFO,
          Protocol::GUILD_USER_ATTEND_REWARD, Protocol::REQUEST_GUILD_CROPS_INFO, Protocol::GUILD_SKILL_LIST})
        ChangeAnswer(command, [&](auto&, const GSObject&, GSObject& reply) {
            if (isDamaging) reply = *Mutated(reply, random);
        });
    for (int i = 0; i < 30; i++) {
        static_cast<GuildPauses&>(Guild()) = {};
        for (const char* tab : {"Members", "Board", "Crop", "Skills", "Quests", "Today"}) {
            while (Sees("OK")) {
                Tap("OK");
                Wait(0.1);
            }
            TryTap(tab);
            Wait(0.1);
        }
    }
    isDamaging = false;
    while (Sees("OK")) {
        Tap("OK");
        Wait(0.1);
    }
    static_cast<GuildPauses&>(Guild()) = {};
    InGuild([](World& world, ServerGuild& guild) { guild.TellOfChange(world); });
    Wait(0.5);
    if (!Sees("Owls")) OpenGuild();
    Tap("Members");
    Wait(0.3);
    EXPECT_EQ(Read("m_memberCntT"), "1 / 8");
    EXPECT_THAT(Read("summary"), HasSubstr("Owls"));
}

TEST_F(GuildFieldTest, AnotherCharacterIsNotInTheGuild) {
    const auto isLit = [] { return InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::GUILD); };
    const auto bea = MakeCharacter({.name = "Bea", .level = 30});
    Join(Rich());
    HaveGuild();
    const DCharSimpleInfo arin = Listed(Own().CID);
    Guild().RequestGuildMemeber();
    Guild().SetNewBoard(true);
    Wait(0.5);
    EXPECT_EQ(std::pair(Guild().MemberList().size(), isLit()), std::pair(size_t{1}, true));
    PlayInstead(bea);
    Wait(1);
    EXPECT_EQ(std::tuple(Guild().g_ClientHasGuild(), Guild().MemberList().size(), isLit()),
              std::tuple(false, size_t{0}, false));
    PlayInstead(arin);
    Wait(1);
    ASSERT_TRUE(Guild().g_ClientHasGuild());
    EXPECT_EQ(Guild().MyGuild()->GuildInfo.name, "Owls");
}
