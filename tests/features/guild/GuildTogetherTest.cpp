/*
 * Plays the guild screens as a user would and checks what the client shows against what the server
 * holds. Most tests follow one path: Join logs a character in, HaveGuild gives them a guild,
 * InGuild or OnServer changes the server's state directly, and taps then lead through the windows.
 * The client learns of a direct change only when it is told or asks again, so such changes are
 * followed by TellOfChange, by the same value set on the client, or by a page being opened anew.
 * Waits between the steps give messages and windows time to arrive. The sidebar test builds its
 * party on the client alone, and the last test earns its quests by real play.
 */
#include "engine/Clock.h"
#include "features/dungeon/party/CropPartySidebar.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/character/player/stats/MyCharacterStats.h"
#include "game/gathering/GatheringManager.h"
#include "game/gathering/GatheringResource.h"
#include "game/hud/BattleFieldUI.h"
#include "game/party/PartyManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/guild/Neighbours.h"
#include "sample/server/pvp/Match.h"
#include "tests/features/guild/GuildFieldTest.h"
#include "tests/support/Pad.h"
#include "user/account/AccountDataManager.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"

using testing::HasSubstr, testing::Not;

/// What the members of a guild do together: skills, quests, the shop, the crop and the rankings.
class GuildTogetherTest : public GuildFieldTest {
protected:
    // Points are replaced while experience is added to what the guild already has, so calling this
    // twice with the same exp raises the guild twice. The wait lets the announced change reach the
    // client before a window is opened.
    void HavePoints(int points, int exp = 0) {
        InGuild([=](World& world, ServerGuild& guild) {
            guild.points = points;
            guild.exp += exp;
            guild.TellOfChange(world);
        });
        Wait(0.3);
    }
    // Nothing is announced here, so the balance is written on both sides. If only one were set,
    // the shop would show a different amount from the one the server charges.
    void HaveCoins(int coins) {
        OnServer([=](::User& user) { Guilds::In(user.world).coins[PlayedBy(user).cid] = coins; });
        Guild().SetGuildCoin(coins);
    }
    ::Ref<CommonSlot> SlotOf(int itemId) {
        // Several slots can hold the same item. One that can't be tapped at the moment is passed
        // over, and the result is null if none is left.
        for (const auto& slot : Scene::FindAll<CommonSlot>())
            if (slot->m_Data_Item && slot->m_Data_Item->m_nItemId() == itemId && CanTap(slot)) return slot;
        return nullptr;
    }
    static int Has(int itemId) { return Own().CharItemInfo.GetUserItemCount(itemId); }
};

TEST_F(GuildTogetherTest, MasterUpgradesSkillsThatRaiseAttack) {
    Join({.name = "Arin", .job = 2, .level = 30, .gold = 1000, .items = {{1043, 1, ITEM_POS::WEAPON}}});
    HaveGuild();
    // The server stores an id here and not a level: further down, four upgrades from nothing end
    // at 14. With 11 the next upgrade asks for guild level 4, which this new guild hasn't reached.
    InGuild([](World&, ServerGuild& guild) { guild.skills[GuildSkillType::ATK_PER] = 11; });
    HavePoints(3000);
    OpenGuild();
    Tap("Skills");
    Wait(0.3);
    Picture("guild_skill_too_high");
    EXPECT_EQ(Read("neededLevel"), "Guild LV.4 needed");
    EXPECT_NE(WhyNot("m_upgradeBtn"), "");
    Back();
    Back();
    // The skills are emptied on the server and on the client, so that both count the upgrades
    // below from nothing.
    InGuild([](World&, ServerGuild& guild) { guild.skills.clear(); });
    Guild().SetSkillList({});
    // The added experience raises the guild's level, so that the level condition seen above no
    // longer stops the upgrades and only the points limit them.
    HavePoints(3000, 200'000);
    // The reference shows the values after the upgrades, while the two ints keep those from
    // before. Comparing them proves that attack rises and defence stays as it was.
    const auto& stats = CharacterManager::Instance()->MyStats()->RealStat();
    const int attack = stats.attack, defence = stats.physicalDefense;
    OpenGuild();
    Tap("Skills");
    Wait(0.3);
    Picture("guild_skills");
    EXPECT_EQ(Read("m_upgradeCostT"), "100");
    for (int level = 1; level <= 4; level++) {
        Tap("Learn");
        WaitFor("Spend guild points");
        Tap("OK");
        Wait(0.3);
    }
    Picture("guild_skill_raised");
    EXPECT_EQ(Read("neededLevel"), "");
    EXPECT_GT(stats.attack, attack);
    EXPECT_EQ(stats.physicalDefense, defence);
    EXPECT_THAT(Read("m_beforeSkill"), HasSubstr("+6%"));
    // Four upgrades have used 2000 of the 3000 points: 100 for the first and 1900 for the other
    // three. The 1000 that remain don't pay for a fifth.
    EXPECT_EQ(Guild().MyGuild()->useable_accrue_donate, 1000);
    EXPECT_NE(WhyNot("m_upgradeBtn"), "") << "this needs 1500 points";
    InGuild([](World&, ServerGuild& guild) { EXPECT_EQ(guild.skills[GuildSkillType::ATK_PER], 14); });

    // Nth counts from 0, so this is the second skill. Learning it must leave the first one at
    // level 4.
    Tap(Target("GuildSkillSlot").Nth(1));
    Tap("Learn");
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Guild().SkillList()[1]->guild_skill_level, 1);
    EXPECT_EQ(Guild().SkillList()[0]->guild_skill_level, 4);

    // The player loses the master's position while the window is open. Going to another tab and
    // back shows the skill page again under the new position.
    InGuild([](World& world, ServerGuild& guild) {
        guild.members[0].position = eGuildPosition::Member;
        guild.TellOfChange(world);
    });
    Wait(0.3);
    Tap("Today");
    Tap("Skills");
    Wait(0.3);
    EXPECT_NE(WhyNot("m_upgradeBtn"), "") << "only the master can upgrade skills";
}

TEST_F(GuildTogetherTest, QuestRewardsAreClaimedOneByOne) {
    Join(Rich());
    HaveGuild();
    OpenGuild();
    Tap("Quests");
    Wait(0.3);
    // Nothing has been counted yet, so the claim must end in a message and give no reward.
    Tap(Target("rcvBtn").Nth(0));
    WaitFor("isn't done yet");
    Tap("OK");
    const eQuestCompleteType kinds[] = {eQuestCompleteType::HUNT, eQuestCompleteType::GATHERING,
                                        eQuestCompleteType::PLAY_PVP};
    const int targets[] = {10, 3, 1};
    // The quests come one after another: the next can be claimed only after the one before it.
    // Progress is counted on the server one deed at a time, for example ten times for hunting, and
    // the client's counter is then set to the same total.
    for (int i = 0; i < 3; i++) {
        OnServer([&](::User& user) {
            GSObject message;
            for (int k = 0; k < targets[i]; k++) CountForGuild(user, kinds[i], message);
        });
        Guild().SetQuestCount(kinds[i], targets[i]);
        if (i == 1) Picture("guild_quests");
        Tap(Target("rcvBtn").Nth(0));
        WaitFor("Your guild thanks you!");
        // The notice has to disappear before the next round. Otherwise WaitFor would find the old
        // one and pass without a new reward.
        Wait(1.5);
        EXPECT_FALSE(Sees("Your guild thanks you!"));
    }
    Picture("guild_quests_done");
    // After the third claim no quest is left, which the client marks with -1. The coins, the
    // donation and the guild level are the sums of all three rewards.
    EXPECT_EQ(Guild().guildQuestID, -1);
    EXPECT_EQ(Guild().GuildCoin(), 25);
    EXPECT_EQ(Guild().MyGuild()->GuildInfo.day_accure_donate, 100);
    EXPECT_EQ(Guild().MyGuild()->GuildInfo.level, 2);
}

TEST_F(GuildTogetherTest, ShopSellsForGuildCoinsWithDailyLimits) {
    Join(Rich());
    HaveGuild();
    HaveCoins(100);
    Tap("Menu");
    Tap("Shops");
    Tap("Guild shop");
    Wait(0.5);
    Picture("guild_shop");
    // This only taps the button, which it first scrolls into view. The question that follows has
    // to be answered by the caller, since the tests expect different outcomes.
    const auto buy = [this](const char* what) {
        ScrollTo(Target("buyButton").Beside(what), "GuildShopUI/scrollArea");
        Tap(Target("buyButton").Beside(what));
    };
    EXPECT_NE(WhyNot(Target("buyButton").Beside("Ore Basket")), "") << "the guild hasn't learned the skill for this";
    Tap("Garden");
    Wait(0.2);
    buy("Radish Seed");
    WaitFor("Buy Radish Seed?");
    Picture("guild_shop_question");
    Tap("OK");
    Wait(0.4);
    EXPECT_EQ(Has(3021), 1);
    // The seed costs 20 of the 100 coins.
    EXPECT_EQ(Guild().GuildCoin(), 80);
    HaveCoins(80);
    buy("Seed Bag");
    WaitFor("Buy Seed Bag?");
    Tap("OK");
    Wait(0.4);
    EXPECT_NE(WhyNot(Target("buyButton").Beside("Seed Bag")), "") << "only one can be bought per day";
    EXPECT_TRUE(Sees("Today 1/1"));
    WaitFor("This is yours now");
    // The notice is wanted in this one picture, so the switch is turned back right after it and
    // later pictures stay free of notices.
    picturesShowNotices = true;
    Picture("guild_shop_bought");
    picturesShowNotices = false;
    // The hat costs more than the coins that are left. The question still appears, and the lack of
    // coins is reported only after it has been confirmed.
    buy("Pointed Hat");
    WaitFor("Buy Pointed Hat");
    Tap("OK");
    WaitFor("You don't have enough guild coins.");
    Tap("OK");
    ScrollTo(Target("detail").Beside("Pointed Hat"), "GuildShopUI/scrollArea");
    Tap(Target("detail").Beside("Pointed Hat"));
    Wait(0.5);
    Picture("guild_shop_detail");
    Back();
    Wait(0.2);
    // Buying has given the guild no experience. The announcement arrives while the shop is open
    // and must neither change the tab nor lift the daily limit.
    InGuild([](World& world, ServerGuild& guild) {
        EXPECT_EQ(guild.exp, 0);
        guild.TellOfChange(world); // as if a member had written a post
    });
    Wait(0.3);
    const auto bag = Target("buyButton").Beside("Seed Bag");
    ScrollTo(Target("detail").Beside("Seed Bag"), "GuildShopUI/scrollArea", {0, -60});
    EXPECT_NE(WhyNot(bag), "") << "the same tab is still open";
    // The limit ends at midnight by the server's time. At 18:00, for example, 21600 seconds are
    // left: Step covers 21595 of them, and the nine seconds of waiting end about four seconds into
    // the new day.
    const double left = (ServerTime().Date().AddDays(1) - ServerTime()).TotalSeconds();
    Step(left - 5);
    Wait(9);
    EXPECT_EQ(WhyNot(bag), "") << "it can be bought again on the next day";
}

TEST_F(GuildTogetherTest, GuildSkillRaisesSalePrices) {
    // Starting with no gold makes the final balance equal to the price that was paid.
    Join({.level = 10, .gold = 0, .items = {{1002}}});
    HaveGuild();
    InGuild([](World& world, ServerGuild& guild) {
        guild.skills[GuildSkillType::ITEM_SELL_ELLY_SALE] = 45;
        // Without this message the client wouldn't know the skill and would calculate the plain
        // price of 120.
        guild.TellOfChange(world);
    });
    Wait(0.3);
    const auto sword = Own().CharItemInfo.GetUserItem(1002);
    EXPECT_EQ(Guild().GetApplySellPrice(sword->m_Data->m_nSellPrice), 138) << "120 and 15 percent more";
    // The sale is sent directly, without the shop window. The client's price was checked above,
    // and the server has to arrive at the same 138 by itself.
    Protocol::REQUEST_SELL_ITEM->Send(Keys({{"1", std::vector{sword->m_nNo}}, {"3", 1}}));
    Wait(0.3);
    OnServer([](::User& user) { EXPECT_EQ(PlayedBy(user).gold, 138); });
}

TEST_F(GuildTogetherTest, GuildsAndMembersAreRanked) {
    Join(Rich());
    FieldBot isa(server, {.name = "Isa", .level = 40});
    // The other guilds are set up around a second character, while the player stays without one.
    // This allows the ranking to be checked first without a guild and then with one.
    OnServer([&](::User& user) { SettleGuilds(user.world, isa.cid); });
    Tap("Menu");
    Tap("Ranking");
    WaitFor("Battle power");
    Tap("GuildTab");
    Wait(0.4);
    Picture("guild_ranking_without");
    EXPECT_THAT(Read("mySlot"), HasSubstr("You have no guild yet."));
    Tap("All guilds");
    Wait(0.3);
    EXPECT_TRUE(Sees("Night Owls"));
    // The wheel goes far down the list and the drag comes back a little. Where the list stops
    // isn't exact, so either of two neighbouring guilds will do.
    for (int i = 0; i < 12; i++) TurnWheel("scrollArea", -50);
    Drag("scrollArea", {0, 120});
    Wait(0.3);
    EXPECT_TRUE(Sees("Black Anvil") || Sees("Cloud Nine"));
    Tap(Target("detailBtn").Beside("You have no guild yet."));
    Wait(0.4);
    EXPECT_TRUE(Sees("Recommended guilds"));
    Back();
    Back();
    Back();
    Wait(0.3);

    // The player is admitted on the server, without a request from the client. The ranking is then
    // opened again and has to show the new guild in the player's own row.
    OnServer([](::User& user) {
        auto& all = Guilds::In(user.world);
        all.Admit(user.world, *all.Find("Brookfield Band"), PlayedBy(user).cid);
    });
    Wait(0.5);
    Tap("Menu");
    Tap("Ranking");
    Wait(0.3);
    Tap("GuildTab");
    Wait(0.3);
    Tap("Neutral");
    Wait(0.3);
    Picture("guild_ranking");
    EXPECT_THAT(Read("mySlot"), HasSubstr("Brookfield Band"));
    // A dash would mean that the guild has no rank in this list.
    EXPECT_NE(Read("mySlot/normalRankTMesh"), "-");
    Tap("Chaos");
    Wait(0.3);
    Back();
    Back();
    Wait(0.3);
    OpenGuild();
    Tap("Ranking");
    Wait(0.4);
    Picture("guild_donation_ranking");
    EXPECT_TRUE(Sees("Who has donated most"));
}

TEST_F(GuildTogetherTest, CropIsPlantedFedAndHarvested) {
    Join({.name = "Arin", .level = 30, .gold = 1000, .items = {{3021, 2}, {3004, 1}, {3005, 60}, {3022, 4}}});
    HaveGuild();
    HaveMembers(3);
    OpenGuild();
    Tap("Crop");
    Wait(0.3);
    Picture("guild_crop_none");
    Tap("Plant");
    Wait(0.3);
    Tap(SlotOf(3004));
    Wait(0.2);
    Picture("guild_seeds");
    EXPECT_EQ(Read("maxGrowTime"), "2 h");
    Tap("confirmButton");
    WaitFor("Plant this seed");
    Tap("YesButton");
    Wait(0.5);
    EXPECT_EQ(Has(3004), 0);
    // Half a second after planting, the two hours are no longer complete, and the time is shown in
    // whole minutes rounded down.
    EXPECT_EQ(Read("remainTimeText"), "1 h 59 min");

    Tap("Feed");
    Wait(0.3);
    Picture("guild_crop_hungry");
    Tap(SlotOf(3005));
    Wait(0.2);
    // The count starts at 1, so two taps make 3, and 57 of the 60 pieces remain.
    for (int i = 0; i < 2; i++) Tap("plusButton");
    Picture("guild_crop_feed");
    EXPECT_EQ(Read("inputCount"), "3");
    Tap("confirmButton");
    WaitFor("Feed the crop 3");
    Tap("YesButton");
    WaitFor("has grown by");
    Tap("OK");
    EXPECT_EQ(Has(3005), 57);
    // The server's crop is changed without telling the client, which therefore still offers to
    // feed it. The server has to refuse, and the food must not be used up. Afterwards the flag is
    // put back and the client asks for the crop again, so that both agree before the tonics.
    InGuild([](World&, ServerGuild& guild) { guild.crop->isHarvest = true; });
    Tap(SlotOf(3005));
    Tap("confirmButton");
    Tap("YesButton");
    WaitFor("Somebody has changed the crop meanwhile.");
    Tap("OK");
    InGuild([](World&, ServerGuild& guild) { guild.crop->isHarvest = false; });
    GuildManager::RequestCropInfo();
    Wait(0.3);
    EXPECT_EQ(Has(3005), 57);
    Tap("Tonics");
    Wait(0.3);
    Tap(SlotOf(3022));
    Wait(0.2);
    EXPECT_FALSE(CanTap("plusButton"));
    // Each tonic takes off 30 minutes: 119 become 89 and then 59. The loop therefore runs twice
    // and leaves two of the four tonics. The variable only counts the rounds, and tonics go one at
    // a time because the plus button can't be tapped.
    for (int left = 89; left >= 59; left -= 30) {
        Tap(SlotOf(3022));
        Tap("confirmButton");
        Tap("YesButton");
        WaitFor("ready 30 min sooner");
        Tap("OK");
    }
    Back();
    Wait(0.3);
    Picture("guild_crop");
    EXPECT_EQ(Has(3022), 2);
    EXPECT_THAT(Read("remainTimeText"), HasSubstr("59 min"));
    EXPECT_THAT(Read("GuildCrop/scrollArea"), HasSubstr("Arin"));
    Tap("Best growers of all");
    Wait(0.4);
    Picture("guild_crop_ranking");
    EXPECT_THAT(Read("TotalCropRankingUI/scrollArea"), HasSubstr("Arin"));
    Tap("OK");
    Wait(0.2);

    // Only one crop grows at a time, so the first has to be given up before the second seed can be
    // planted.
    Tap("Give up");
    WaitFor("Give up the crop?");
    Tap("OK");
    Wait(0.3);
    Tap("Plant");
    Wait(0.3);
    Tap(SlotOf(3021));
    Tap("confirmButton");
    Tap("YesButton");
    Wait(0.5);
    // The time is in milliseconds, so the crop is ripe three seconds from now. Leaving the page
    // and returning brings the new end to the client, and the wait of 4.5 seconds passes it.
    InGuild([](World& world, ServerGuild& guild) { guild.crop->endsAt = world.Now() + 3000; });
    Tap("Today");
    Tap("Crop");
    Wait(4.5);
    Picture("guild_crop_ripe");
    EXPECT_FALSE(CanTap("growingButton"));
    // Declaring the harvest comes first, and only then does the button that leads to the harvest
    // room appear. The long wait covers the change of scene.
    Tap("declearHarvestButton");
    WaitFor("Declare the harvest?");
    Tap("YesButton");
    Wait(0.4);
    Picture("guild_crop_harvest");
    Tap("harvestButton");
    Wait(8);
    Picture("guild_harvest_room");
}

TEST_F(GuildTogetherTest, SidebarShowsEightHarvesters) {
    Join({.level = 10});
    const auto parties = PartyManager::Instance();
    const auto party = parties->CreateParty(-1, "Harvest", E_PARTY_TYPE::DUNGEON);
    const auto hud = BattleFieldUI::Instance();
    // The two widgets are switched by hand, because no harvest is running that would do it.
    hud->ObjectOf(HudWidget::SideMenu)->SetActive(false);
    hud->ObjectOf(HudWidget::CropParty)->SetActive(true);
    hud->cropPartySidebar->SetParty(party);
    // The ids run from 9001 to 9008, so number 9003 below is Grower 3. The jobs go round as 2, 3,
    // 4, 1, which shows each of the four twice.
    for (int i = 1; i <= 8; i++)
        parties->JoinParty(std::make_shared<PartyMember>(9000 + i, 1, 20 + i, "Grower " + std::to_string(i),
                                                         JobBaseType{1 + i % 4}, GenderType::MALE),
                           party);
    Wait(0.2);
    Picture("guild_harvesters");
    EXPECT_TRUE(Sees("Grower 8"));
    // One from the middle leaves, so the rows behind must move up without losing the last member.
    parties->LeaveParty(9003, E_PARTY_TYPE::DUNGEON);
    Wait(0.2);
    EXPECT_FALSE(Sees("Grower 3"));
    EXPECT_TRUE(Sees("Grower 8"));
    // Taking the party away must empty the sidebar, though the party itself still has members.
    hud->cropPartySidebar->SetParty(nullptr);
    Wait(0.2);
    EXPECT_FALSE(Sees("Grower 1"));
}

TEST_F(GuildTogetherTest, HuntingGatheringAndArenaQuestsCanBeDone) {
    Hero hero = Veteran();
    hero.map = 102;
    Join(hero);
    HaveGuild();
    Wait(6);
    // This checks once a second and stops early, so the number is an upper limit and not a fixed
    // wait.
    const auto until = [this](int seconds, auto isDone) {
        for (int i = 0; i < seconds && !isDone(); i++) Wait(1);
        ASSERT_TRUE(isDone());
    };
    // The window is opened and closed again each time, because the hero has to be back in the
    // field for the next quest.
    const auto claim = [this] {
        OpenGuild();
        Tap("Quests");
        Wait(0.3);
        Tap(Target("rcvBtn").Nth(0));
        WaitFor("Your guild thanks you!");
        Wait(1.3);
        Back();
        Back();
        Wait(0.5);
    };
    const auto isDone = [] { return Guild().IsAvailGetGuildQuestReward(); };
    Tap("autoButton");
    until(150, isDone);
    // The second tap turns automatic fighting off, so that the hero doesn't run on while the
    // reward is claimed and things are gathered.
    Tap("autoButton");
    Wait(2);
    claim();

    // The gathering quest needs three deeds, and one of each kind provides them.
    for (const int kind : {2, 3, 4}) { // ore, wood, herbs
        ASSERT_TRUE(GatherFrom(*this, kind));
        Wait(3.5);
    }
    EXPECT_TRUE(isDone());
    claim();

    // The arena needs an opponent. This bot opens the arena and asks for a free match just as the
    // player does.
    FieldBot isa(server, {.name = "Isa", .level = 20, .map = 102});
    Tap("Menu");
    Tap("Battle");
    Tap("Arena");
    WaitFor("To the arena!");
    Wait(1.5);
    Tap("To the arena!");
    until(30, [] {
        return GameSceneManager::Instance()->CurScene() == GameScene::PVP && !NetworkManager::isGameLoading();
    });
    isa.Ask(Protocol::REQUEST_OPEN_INFO_PVP);
    isa.Ask(Protocol::REQUEST_START_FREEPVP);
    Wait(4);
    // The match isn't played to its end. Its remaining time is read from the server, and both
    // clocks jump to half a second before the end: with 100 seconds left they move by 99.5. The
    // client and the server must move together, and the wait of two seconds then passes the end.
    double left = 0;
    OnServer([&](::User& user) { left = static_cast<double>(Match::Of(user)->endsAt - user.world.Now()) / 1000; });
    Clock::Advance(left - 0.5);
    server.AdvanceTo(Clock::UtcMilliseconds());
    Wait(2);
    Tap("PVPResultUI/CloseButton");
    UntilPlaying(hero.map);
    Wait(1);
    EXPECT_TRUE(isDone());
    claim();
    EXPECT_EQ(Guild().guildQuestID, -1);
}
