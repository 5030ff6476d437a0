#include "game/events/AchieveRecord.h"
#include "game/hub/MultiGameManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/time/ServerTime.h"
#include "sample/server/account/Belongings.h"
#include "tests/support/OnlineTest.h"
#include "user/account/AccountDataManager.h"
#include "user/account/GroupPurcaseInfo.h"
#include "user/house/AccountHouseInfo.h"

namespace {

class UserInfoTest : public OnlineTest {
protected:
    static AccountDataManager& Account() { return *AccountDataManager::Instance(); }
    /// Returns a reply whose data block has this length and these bytes (by offset).
    static std::shared_ptr<GSObject> With(size_t length, const std::map<size_t, uint8_t>& bytes = {}) {
        const auto block = std::make_shared<ByteArray>();
        block->Bytes.resize(length);
        for (const auto& [offset, value] : bytes) block->Bytes.at(offset) = value;
        const auto reply = Reply();
        reply->PutByteArray("1", block);
        reply->PutByteArray("ad", std::make_shared<ByteArray>(std::vector<uint8_t>(AchieveRecord::Size)));
        return reply;
    }
    static void Take(const std::shared_ptr<GSObject>& reply) {
        MultiGameManager::Instance()->onResponseUserInfo(true, reply, ResultCode::SUCCESS);
    }
};

TEST_F(UserInfoTest, ValuesAreReadAtTheirOffsetsAndTheEndIsOptional) {
    Take(With(308, {{3, 7}, {9, 30}, {47, 5}, {56, 3}, {75, 9}, {117, 0x27}, {118, 0x11}, {121, 2}, {192, 40},
                    {213, 6}, {231, 1}, {247, 8}, {298, 12}}));
    EXPECT_EQ(Account().UserID, 7);
    EXPECT_EQ(Account().Dia(), 42);
    EXPECT_TRUE(Account().m_bAccountBoardDataIsGet(33) && Account().m_bAccountBoardDataIsGet(35));
    EXPECT_EQ(TutorialManager::Instance()->tutorialStep(), 3);
    EXPECT_EQ(Account().AccountHouse->furniture_inven_count, 9);
    EXPECT_EQ(Account().free_left_time, 10);
    EXPECT_EQ(Account().DailyMissionSubCnt(), 2);
    EXPECT_EQ(Account().StorageCount, 40);
    EXPECT_EQ(Account().BlueDia(), 6);
    EXPECT_EQ(Account().firstVisitMapBitFlag, 1);
    EXPECT_EQ(Account().NightmareInfo.GetMorpSeedCount(), 8);

    const size_t resets = DayResetAction().Count();
    Take(With(295, {{3, 8}, {9, 1}}));
    EXPECT_EQ(Account().UserID, 8);
    EXPECT_EQ(Account().Dia(), 42);
    EXPECT_EQ(DayResetAction().Count(), resets);
}

TEST_F(UserInfoTest, DailyGoodsEndAfter250Days) {
    for (const uint8_t days : {250, 251}) {
        const auto reply = With(308), goods = std::make_shared<GSObject>();
        goods->PutBool("2", true);
        goods->PutByte("3", days);
        reply->PutGSArray("eg", std::make_shared<GSArray>());
        reply->GetGSArray("eg")->AddGSObject(goods);
        Take(reply);
        EXPECT_EQ(Account().IsDailyPurchase(), days == 250);
    }
}

TEST_F(UserInfoTest, TooShortDataReturnsToTheTitle) {
    EXPECT_THROW(Take(With(200)), FormatError);
    EXPECT_EQ(Popups(), std::vector{Text(261554)});
}

TEST_F(UserInfoTest, SampleServerSendsTheSavedAccountData) {
    SignIn();
    server.Do([](World& world) {
        Belongings& own = world.accounts.begin()->second.Of<Belongings>();
        own.freeDia = 300;
        own.paidDia = 50;
        own.blueDia = 4;
        own.mainCid = own.AddCharacter(world, "Rowan", 1, 1).cid;
    });
    Net().SetNetState(NetworkStateType::Lobby);
    ASSERT_TRUE(UntilScene(GameScene::Lobby));
    EXPECT_EQ(std::tuple(Account().Dia(), Account().BlueDia(), Account().MainCharName()), std::tuple(350, 4, "Rowan"));
    EXPECT_EQ(TutorialManager::Instance()->tutorialStep(), 14);
    EXPECT_EQ(GetTimeZoneOffset(), 9);
}

} // namespace
