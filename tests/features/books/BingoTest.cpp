/*
 * Plays the bingo event through its windows and checks the client's data, the server's answers and
 * pictures of the screen. The first test reads board data directly; the others sign in a player,
 * open the board by tapping and fill cells with items or diamonds. Completed lines make rewards
 * claimable, which change the player's gold, potions or bag. The waits give windows and answers
 * time to arrive, so they belong to the steps they follow.
 */
#include "engine/Template.h"
#include "features/events/bingo/BingoPopup.h"
#include "features/events/bingo/BingoRewards.h"
#include "game/Window.h"
#include "game/events/BingoDataManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/net/Protocol.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/account/Pay.h"
#include "tests/support/FieldTest.h"

namespace {

enum : int { Sword = 1001, Jelly = 4001, Coin = 33001 };

TEST(BingoInfoTest, CountsAreLimitedTo255AndRewardFlagsAreRead) {
    // The second byte belongs to cell 7.
    const auto counts = std::make_shared<ByteArray>(std::vector<uint8_t>{0, 200, 3});
    // incomplete data
    const auto flags = std::make_shared<ByteArray>(std::vector<uint8_t>{0, 0, 1, 0, 0, 0, 0, 0, 0, 1});
    BingoInfo board;
    board.Init(*Keys({{"3", flags}, {"b2", counts}}));
    EXPECT_EQ(board.GetRegisterCount(7), 200);
    // Registering adds to the count: 200 + 100 would be 300 and stops at 255, the largest value of
    // a byte.
    board.SetRegisterCount(7, 100);
    EXPECT_EQ(board.GetRegisterCount(7), 255);
    // Marks the cell as filled with the highest count, whatever was registered before.
    board.SetBoard(8);
    EXPECT_EQ(board.GetRegisterCount(8), 255);
    // Cells outside the board count as empty.
    EXPECT_EQ(board.GetRegisterCount(0), 0);
    EXPECT_EQ(board.GetRegisterCount(99), 0);
    EXPECT_TRUE(board.IsAlreadyGetReward(0, 3));
    EXPECT_TRUE(board.IsAlreadyGetReward(3, 0));
    EXPECT_FALSE(board.IsAlreadyGetReward(0, 0));
}

struct BingoTest : FieldTest {
    BingoTest() {
        // The two Jelly are used up by cell 1. The diamonds pay for the cells that are filled by
        // force.
        Join({.level = 10, .map = 102, .items = {{Jelly, 2}, {Coin, 1}},
              .more = [](::User& user, auto&) { Belongings::Of(user).freeDia = 2000; }});
        Wait(4); // until the map's name has disappeared
    }
    void OpenBoard() {
        Tap("Menu");
        Wait(0.3);
        Tap("Goals");
        Wait(0.3);
        Tap("Bingo");
        Wait(0.5);
    }
    // Cells are numbered from 1, but Nth counts from 0.
    Target Cell(int number) { return Target("scrollArea/CommonSlotUI").Nth(number - 1); }
    // Here "setBtn" pays with items and "forceBtn" with diamonds; both ask for confirmation. The
    // board must be open.
    void Fill(int number, const char* way) {
        Tap(Cell(number));
        Wait(0.2);
        Tap(way);
        Wait(0.3);
        Tap("OK");
        Wait(0.3);
    }
    // Refers to the client's live data, so a test sees each change and can also replace the board.
    static BingoInfo& Board() { return BingoDataManager::Instance()->BingoData; }
};

TEST_F(BingoTest, CellsAreFilledWithItemsOrDiamonds) {
    OpenBoard();
    EXPECT_TRUE(Sees("0 of 10 lines"));
    Picture("bingo_board");
    Tap(Cell(1));
    Wait(0.3);
    EXPECT_EQ(Read("setPrice"), "2") << "the number of these items in the bag";
    Picture("bingo_register", {"Page", "BingoPopup"});
    Tap("setBtn");
    Wait(0.3);
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(Board().GetRegisterCount(1), 2);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(Jelly), 0);
    const int dia = AccountDataManager::Instance()->Dia();
    Fill(2, "forceBtn");
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), dia - 15);
    Fill(7, "setBtn");
    // BingoBoard counts cells from 0, unlike GetRegisterCount, so these are cells 2 and 7.
    EXPECT_TRUE(BingoBoard::IsFilled(1));
    EXPECT_TRUE(BingoBoard::IsFilled(6));
    Picture("bingo_cells");
}

TEST_F(BingoTest, RemainingTimeIsShown) {
    // The event goes on for 24 hours after end_date, so the date is set that much earlier: to have
    // 35.5 hours left, it lies 11.5 hours ahead. All cells get the same date.
    const auto endsIn = [](double hours) {
        const DateTime lastDay = ServerTime().AddHours(hours - 24);
        for (const BinggoPanData& cell : BingoDataManager::Instance()->BingoDB())
            const_cast<BinggoPanData&>(cell).end_date = lastDay.ToString("yyyy-MM-dd HH:mm:ss");
    };
    endsIn(35.5);
    OpenBoard();
    EXPECT_TRUE(Sees("1 d 11 h left"));
    Back();
    Wait(0.5);
    // Set while the popup is closed and read when it opens again. Some time has passed by then, so
    // the notice shows 29 minutes and some seconds.
    endsIn(0.5);
    Tap("Bingo");
    Wait(0.5);
    const std::string left = Read("rewardNotice");
    EXPECT_THAT(left, testing::ContainsRegex("29 min [0-9]+ s left"));
    Wait(2);
    EXPECT_NE(Read("rewardNotice"), left) << "the seconds count down";
    Picture("bingo_last_hour");
}

TEST_F(BingoTest, AFullBoardGivesElevenRewardsOnce) {
    OpenBoard();
    for (int cell = 1; cell <= 25; cell++) {
        // The fifth cell completes the first row, so one picture is taken just before it and one
        // while the line is shown.
        if (cell == 5) Picture("bingo_before_the_line");
        Fill(cell, "forceBtn");
        if (cell == 5) {
            Wait(0.4);
            Picture("bingo_line");
        }
    }
    // Five rows and five columns; diagonals don't count.
    EXPECT_EQ(BingoBoard::CompleteLines(), 10);
    EXPECT_EQ(BingoDataManager::Instance()->rewardableCnt, 10);
    Wait(2);
    Picture("bingo_full");
    // Read before the first claim. The columns pay the gold and the rows the potions, so each
    // total is compared after its own five claims.
    const int gold = Own().Gold(), potions = Own().hp_potion;
    for (int column = 0; column < 5; column++) {
        Tap(Target("colRewardArea/CommonSlotUI").Nth(column));
        Wait(4);
    }
    EXPECT_EQ(Own().Gold(), gold + 2500);
    for (int row = 0; row < 5; row++) { // each reward shows a notice for some seconds
        Tap(Target("rowRewardArea/CommonSlotUI").Nth(row));
        Wait(4);
    }
    for (int line = 0; line < BingoBoard::Lines; line++) EXPECT_TRUE(BingoBoard::IsRewarded(line)) << line;
    EXPECT_EQ(Own().hp_potion, potions + 20);
    // Watch returns a reference to a list that keeps growing, so the same variable is empty after
    // the repeated tap and holds one request after the next claim.
    const auto& sent = Watch(Protocol::REQUEST_REWARD_BINGO);
    Tap(Target("colRewardArea/CommonSlotUI").Nth(0));
    Wait(0.3);
    EXPECT_TRUE(sent.empty()) << "it was already claimed";
    // The eleventh reward, for the whole board.
    Tap("rewardAllButton");
    Wait(0.3);
    EXPECT_FALSE(CanTap("rewardAllButton"));
    EXPECT_EQ(sent.size(), 1u);
    EXPECT_EQ(BingoDataManager::Instance()->rewardableCnt, 0);
    Wait(4);
    Picture("bingo_claimed");

    // Loads the data again, as the next sign-in does.
    Board() = {};
    // The board was emptied first, so what the checks below find must come from the server's
    // answer.
    BingoDataManager::Instance()->RequestBingoInfo({});
    Wait(0.2);
    EXPECT_EQ(BingoBoard::CompleteLines(), 10);
    EXPECT_TRUE(Board().IsAlreadyGetReward(0, 0));
    for (int line = 0; line < BingoBoard::Lines; line++) EXPECT_TRUE(BingoBoard::IsRewarded(line)) << line;
}

TEST_F(BingoTest, AFullBagLeavesTheRewardOnTheBoard) {
    OpenBoard();
    for (const int cell : {1, 2, 3, 4, 5}) Fill(cell, "forceBtn");
    // Swords are given on the server until no slot is free, so the refusal comes from the bag's
    // real state.
    OnServer([](::User& user) {
        while (FreeBagSlots(PlayedBy(user)) > 0) PlayedBy(user).Give(user.world, Sword);
    });
    Wait(2);
    const Target reward = Target("rowRewardArea/CommonSlotUI").Nth(0);
    Tap(reward);
    WaitFor("Your bag is full.");
    Tap("OK");
    Wait(0.3);
    EXPECT_FALSE(Sees("Your bag is full."));
    EXPECT_FALSE(BingoBoard::IsRewarded(0));
    // One free slot is enough, and the same reward can be claimed because the refusal didn't mark
    // it as taken.
    OnServer([](::User& user) { PlayedBy(user).items.pop_back(); });
    Tap(reward);
    Wait(0.5);
    EXPECT_TRUE(BingoBoard::IsRewarded(0));
}

TEST_F(BingoTest, TwoSeparateViewsShowTheRewards) {
    // Builds a view by itself inside the bingo popup, from a template such as {"like":
    // "Events/Bingo/Rewards"}, without filling the board first.
    const auto make = [](const char* file) {
        return Instantiate(
            Ref(BuildTemplate(Json::Parse(std::string(R"({"like": "Events/Bingo/)") + file + R"("})"), "Loose")),
            Ref(&OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_BINGO)->Object()));
    };
    const auto rewards = make("Rewards");
    rewards->SetLocalPosition({0, 0, -20});
    rewards->Get<BingoRewardView>()->Init(BingoDataManager::Instance()->BingoRewardItemList(), 3);
    Wait(0.3);
    Picture("bingo_rewards", {"BingoPopup"});
    rewards->Get<BingoRewardView>()->Release();
    const auto gain = make("Gain");
    gain->SetLocalPosition({0, 0, -20});
    // Takes a map like those in the server's answers, so the view can be shown without a claim.
    gain->Get<BingoRewardPopup>()->Show(Keys({{"1", uint8_t{9}}, {"6", 500}}));
    Wait(0.3);
    EXPECT_EQ(Read("itemText"), "Gold x 500");
    Picture("bingo_gain", {"BingoPopup"});
}

} // namespace
