#include "features/growth/board/AccountBoardUI.h"
#include "features/growth/board/StatsCircle.h"
#include "features/growth/board/StatsCircleData.h"
#include "game/hub/MultiGameManager.h"
#include "ground/data/db/Record.h"
#include "ground/data/tables/events/AccountBoradData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/growth/AccountBoard.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/requests/Window_Character_Info.h"

using testing::AllOf, testing::HasSubstr, testing::IsEmpty;

class BoardTest : public FieldTest {
protected:
    static AccountDataManager& Account() { return *AccountDataManager::Instance(); }

    void JoinWithHonour(int honour) {
        Join(
            {.level = 15, .more = [honour](::User& user, OwnedCharacter&) { AccountBoard::Of(user).honour = honour; }});
        Account().HonorPoint = honour; // the account's data was sent before the character was added
        Window_Character_Info::Open(1, false);
        Wait(0.4);
    }
    ::Ref<AccountBoardUI> Board() { return OrvaneUIManager::Instance()->uiRoot->GetInChildren<AccountBoardUI>(); }
    void Choose(int id) {
        Tap(Board()->GetStatsCircle(id));
        Wait(0.1);
    }
    void Learn(int id) {
        Choose(id);
        Tap("m_learnButton");
        WaitFor("honour?");
        Tap("OK");
        Wait(0.3);
    }
};

TEST_F(BoardTest, LearnedCircleUnlocksItsNeighbours) {
    JoinWithHonour(1035);
    Picture("account-board", {"m_CircleHolder"});
    EXPECT_EQ(Read("m_textHonorPointScore"), "1,035");
    const int health = Own().MaxHP();
    Choose(2);
    Tap("m_learnButton");
    Wait(0.2); // this circle is locked
    EXPECT_FALSE(Sees("honour?"));
    Learn(1);
    WaitFor("now helps all your characters");
    Tap("OK");
    Wait(0.2);
    EXPECT_EQ(Read("m_textHonorPointScore"), "1,025");
    EXPECT_TRUE(Board()->GetStatsCircle(1)->state.isGet);
    EXPECT_TRUE(Board()->GetStatsCircle(2)->state.isActive);
    EXPECT_EQ(Own().MaxHP(), health + 50);
    Learn(2);
    Tap("OK");
    Wait(0.2);
    Picture("account-board-learned", {"m_CircleHolder"});
    OnServer([](::User& user) {
        AccountBoard& board = AccountBoard::Of(user);
        EXPECT_EQ(std::tuple(board.honour, board.Has(1), board.Has(2), board.Has(3)),
                  std::tuple(1005, true, true, false));
        EXPECT_EQ(PlayedBy(user).MaxHp(), Own().MaxHP());

        const OwnedCharacter& other = Belongings::Of(user).AddCharacter(user.world, "Isa", PlayedBy(user).job, 2);
        const int with = other.MaxHp();
        const auto learned = std::exchange(board.learned, {});
        EXPECT_EQ(other.MaxHp(), with - 50);
        board.learned = learned;
    });
    Account().HonorPoint = 0;
    Account().accountBoardDataArr = {};
    Protocol::USER_INFO->Send(Keys({}),
                              [](auto... answer) { MultiGameManager::Instance()->onResponseUserInfo(answer...); });
    Wait(0.2);
    EXPECT_EQ(std::tuple(Account().HonorPoint, Account().accountBoardDataArr[0]), std::tuple(1005, 0b11));
}

TEST_F(BoardTest, TooLittleHonourOffersToGoToTheArena) {
    JoinWithHonour(9);
    const auto& sent = Watch(Protocol::REQUEST_REGISTER_ACC_BORAD);
    Learn(1);
    WaitFor("too little honour");
    Tap("OK");
    Wait(0.2);
    EXPECT_THAT(sent, IsEmpty());
    Account().HonorPoint = 50; // only the client believes that the player has enough honour
    Learn(1);
    EXPECT_EQ(sent.size(), 1u);
    EXPECT_FALSE(Board()->GetStatsCircle(1)->state.isGet);
    EXPECT_EQ(Account().HonorPoint, 50);

    Tap("OK");
    Account().HonorPoint = 0;
    Learn(1);
    Tap("To the arena");
    Wait(0.3); // the character sheet closes for the arena window
    EXPECT_FALSE(OrvaneUIManager::FindUIControlByUIView(UIControlType::WINDOW_CHARACTER_INFO));
}

TEST_F(BoardTest, CircleIsPaidOnceEvenIfTheWindowCloses) {
    JoinWithHonour(100);
    const auto& sent = Watch(Protocol::REQUEST_REGISTER_ACC_BORAD);
    OnServer([](::User& user) { user.Lag(); });
    Learn(1);
    EXPECT_FALSE(CanTap("m_learnButton")); // a second tap isn't possible
    OrvaneUIManager::Instance()->CloseAllUI();
    Wait(0.2);
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(0.3);
    EXPECT_EQ(sent.size(), 1u);
    EXPECT_EQ(std::pair(Account().HonorPoint, Account().m_bAccountBoardDataIsGet(1)), std::pair(90, true));
}

TEST_F(BoardTest, BoardCanBeDraggedToBothEnds) {
    JoinWithHonour(0);
    const auto board = Board();
    const auto x = [&](int id) { return PlaceOf(board->GetStatsCircle(id)).x; };
    const float before = x(1);
    Drag("m_btnTouchArea", {-100, 0});
    EXPECT_NEAR(x(1), before - 100, 12);
    for (int i = 0; i < 8; i++) Drag("m_btnTouchArea", {-300, 0});
    EXPECT_TRUE(CanTap(board->GetStatsCircle(21)));
    const float end = x(21);
    Drag("m_btnTouchArea", {-300, 0});
    EXPECT_EQ(x(21), end);
    Picture("account-board-right", {"m_CircleHolder"});
    for (int i = 0; i < 12; i++) Drag("m_btnTouchArea", {300, 0});
    EXPECT_TRUE(CanTap(board->GetStatsCircle(14)));
    Picture("account-board-left", {"m_CircleHolder"});
}

TEST_F(BoardTest, BoardAlsoOpensAsASeparateWindow) {
    Join({.level = 15});
    OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_ACCOUNT_BOARD);
    Wait(0.4);
    Picture("account-board-window", {"m_CircleHolder"});
    Tap("CloseButton");
    Wait(0.2);
    EXPECT_FALSE(Sees("Honour"));
}

TEST(CirclesTest, CircleUnlocksWhenAllItsRequirementsAreLearned) {
    constexpr int locked = 0, open = 1, Learned = 2;
    const struct {
        const char* what;
        std::vector<std::pair<int, int>> needs; // the circles that circle 1, 2... need
        std::set<int> learned;
        std::vector<int> states;
    } cases[] = {
        {"nothing needed", {{0, 0}}, {}, {open}},
        {"half of it", {{0, 0}, {0, 0}, {1, 2}}, {1}, {Learned, open, locked}},
        {"all of it", {{0, 0}, {0, 0}, {1, 2}}, {1, 2}, {Learned, Learned, open}},
        {"each other", {{2, 0}, {1, 0}}, {}, {locked, open}},
        {"a ring of three", {{2, 0}, {3, 0}, {1, 0}}, {}, {locked, locked, open}},
        {"itself", {{1, 0}}, {}, {open}},
    };
    for (const auto& [what, needs, learned, expected] : cases) {
        Records<AccountBoradData> circles;
        for (int id = 1; const auto& [first, second] : needs)
            circles.Add() = {.id = id++, .need_id1 = first, .need_id2 = second};
        std::vector<int> states;
        for (const auto& [id, state] : CircleStates(circles, [&](int circle) { return learned.contains(circle); }))
            states.push_back(state.isGet ? Learned : state.isActive ? open : locked);
        EXPECT_EQ(states, expected) << what;
    }
}

TEST_F(BoardTest, CircleTextDependsOnItsOption) {
    constexpr int criticalChance = 15, criticalDamage = 16, health = 5;
    const auto caption = [](int option, int value) {
        return StatsCircleData::GetBtnString({.need_honor = 20, .option_type = option, .option_value = value});
    };
    const auto name = [](int option, int value) {
        return StatsCircleData::GetOptionName({.option_type = option, .option_value = value});
    };
    Join();
    EXPECT_THAT(caption(criticalChance, 25), HasSubstr(" 2.5%"));
    EXPECT_THAT(caption(health, 250), AllOf(HasSubstr(" 250"), HasSubstr("Point : 20")));
    EXPECT_EQ(name(criticalDamage, 25), "Critical damage 2.5%");
    EXPECT_EQ(name(criticalChance, 20), "Critical chance 2%");
    EXPECT_EQ(name(health, 50), "Maximum HP 50");
}
