#include "engine/Clock.h"
#include "features/pvp/ranking/BattleRankingUI.h"
#include "features/pvp/ranking/RankingManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/FieldTest.h"

using testing::ElementsAre;
using testing::HasSubstr;

class RankingTest : public FieldTest {
protected:
    void Open() {
        Tap("Menu");
        Tap("Ranking");
        WaitFor("Battle power");
        Wait(0.3);
    }
    static RankingManager& Rankings() { return *RankingManager::Instance(); }
    static size_t Rows() {
        const auto window = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_RANKING);
        return window->Object().GetAllInChildren<BattleRankingSlot>().size() - 1; // without the player's own row
    }
    void PullPastEnd() {
        for (int i = 0; i < 12; i++) TurnWheel("scrollArea", -50);
        Drag("scrollArea", {0, 120});
        Wait(0.3);
    }
    void Later(double minutes) {
        Clock::Advance(minutes * 60);
        server.AdvanceTo(Clock::UtcMilliseconds());
    }
};

TEST_F(RankingTest, RankingsLoadPageByPage) {
    Join({.name = "Arin", .job = 1, .level = 10});
    const auto& asked = Watch(Protocol::REQUEST_POWER_RANK_LIST);
    Open();
    Picture("ranking");
    EXPECT_EQ(Rows(), 20u);
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_TRUE(asked[0]->ContainsKey("3")) << "the request must ask for the player's own rank";
    EXPECT_THAT(Read("mySlot"), HasSubstr("Arin"));
    EXPECT_NE(Read("mySlot/normalRankTMesh"), "-");
    for (size_t rows : {40u, 60u, 80u, 100u, 100u}) {
        PullPastEnd();
        EXPECT_EQ(Rows(), rows);
    }
    Picture("ranking_end");
    EXPECT_EQ(asked.size(), 5u);
    EXPECT_FALSE(asked[4]->ContainsKey("3"));

    Tap("Explorer");
    Wait(0.3);
    Picture("ranking_explorers");
    EXPECT_EQ(Read("mySlot/normalRankTMesh"), "-");
    EXPECT_EQ(Rows(), 11u);
    PullPastEnd();
    EXPECT_EQ(Rows(), 11u) << "there are no more rows";
    Tap("Everyone");
    Wait(0.1);
    EXPECT_EQ(Rows(), 20u);
    PullPastEnd();
    EXPECT_EQ(Rows(), 40u);
    EXPECT_EQ(asked.size(), 7u) << "the first ranking is still cached";

    Later(16);
    PullPastEnd();
    EXPECT_EQ(Rows(), 20u) << "an outdated ranking is loaded again from the first page";
    Tap(Target("detailBtn").Nth(0));
    Wait(0.5);
    EXPECT_TRUE(Sees("Alwyn"));
    Picture("ranking_detail");
}

TEST_F(RankingTest, OwnBattlePowerIsTheSameInBothRows) {
    Join({.name = "Arin", .job = 1, .level = 60});
    Open();
    Picture("ranking_first");
    std::vector<std::string> powers;
    const auto window = OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_RANKING);
    for (const auto& row : window->Object().GetAllInChildren<BattleRankingSlot>())
        if (const std::string texts = Read(Ref(&row->Object())); texts.find("Arin") != std::string::npos)
            powers.push_back(texts.substr(texts.rfind(' ')));
    ASSERT_EQ(powers.size(), 2u);
    EXPECT_EQ(powers[0], powers[1]);
}

TEST_F(RankingTest, GuildRankingLoadsPageByPage) {
    Join({.level = 10});
    OnServer([](::User& user) { // a ranking of 25 guilds
        user.world.answers[Protocol::REQUEST_GUILD_RANKS] = [](::User&, const Request& request, GSObject& reply) {
            const auto rows = std::make_shared<GSArray>();
            const int first = request.GetInt("2") * 10, end = std::min(first + 10, 25);
            for (int i = first; i < end; i++)
                rows->AddGSObject(Keys({{"1", i + 1}, {"2", 100 + i}, {"3", uint8_t{0}}, {"4", "G" + std::to_string(i)},
                                        {"5", std::string("Isa")}, {"6", int16_t{0}}, {"7", 0}}));
            reply.PutGSArray("2", rows);
            reply.PutBool("3", end < 25);
        };
    });
    const auto& asked = Watch(Protocol::REQUEST_GUILD_RANKS);
    std::vector<RankingManager::Range> shown;
    Rankings().GuildRankingDispather.Add(
        &Rankings(), [&](GuildRankingType, RankingManager::Range range) { shown.push_back(range); });
    for (int page : {0, 2, 2, 3, 1}) {
        Rankings().LoadGuildRanking(GuildRankingType::Peace, page);
        Wait(0.1);
    }
    EXPECT_THAT(shown, ElementsAre(std::pair(0, 10), std::pair(10, 20), std::pair(20, 25), std::pair(10, 20)));
    ASSERT_EQ(asked.size(), 3u);
    EXPECT_EQ(asked[0]->GetByte("1"), 2);
    EXPECT_EQ(asked[0]->GetByte("3"), 2);
    EXPECT_EQ(Rankings().GetRanksByAccesser(GuildRankingType::Peace, {20, 99}).size(), 5u);
    EXPECT_EQ(Rankings().GetMyGuildRankingData(GuildRankingType::Peace), nullptr);
}

class ClassicRankingTest : public FieldTest {
protected:
    ClassicRankingTest() : FieldTest(Start{ProjectType(7)}) {}
};

TEST_F(ClassicRankingTest, CostumesHaveTheirOwnTab) {
    Join({.level = 10});
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_RANKING);
    Wait(0.3);
    EXPECT_EQ(WhyNot("CostumeTab"), "");
}
