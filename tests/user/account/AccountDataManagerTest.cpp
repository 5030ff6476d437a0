#include "user/account/AccountDataManager.h"

#include "ground/data/db/SerializationConstants.h"
#include "tests/support/ground/LoggedErrors.h"
#include "tests/support/ground/SampleWorld.h"

namespace {

using AccountDataManagerTest = SampleWorld;

TEST_F(AccountDataManagerTest, CostumeBookRewardsAreSortedAndTheFirstRowOfALevelWins) {
    const auto& rewards = AccountDataManager::Instance()->GetCostumeBookRewardDB();
    ASSERT_TRUE(rewards.Find(2));
    EXPECT_EQ(rewards.Find(2)->Score, 30);

    SQLDataBase(SQLDataBaseType::RESOURCE, OrvaneMainDBType::GameDB->filePath(), SerializationConstants::AES_IV())
        // the rewards are now for the levels 2, 1 and 2
        .ExecQuery("UPDATE CostumeBookRewardData SET level = 2 - (level = 2)");
    OrvaneDB::Instance().Clear();
    LoggedErrors errors;
    AccountDataManager::Instance()->ReadData(OrvaneDB::Instance());
    std::vector<int> scores;
    for (const CostumeBookRewardData& row : rewards.Rows()) scores.push_back(row.Score);
    EXPECT_THAT(scores, testing::ElementsAre(30, 10));
    EXPECT_THAT(errors.Take(), testing::ElementsAre("The key already exists"));
}

TEST_F(AccountDataManagerTest, SpendingTooManyDiamondsIsLoggedButAllowed) {
    const auto account = AccountDataManager::Instance();
    account->SetFreeDia(5);
    LoggedErrors errors;
    account->UseDia(2);
    account->UseDia(4);
    EXPECT_EQ(account->FreeDia(), 0);
    EXPECT_EQ(account->PaidDia(), -1);
    EXPECT_THAT(errors.Take(), testing::ElementsAre("지닌 전체 다이아(3) 보다 많은 다이아(4)를 사용하였습니다."));
}

} // namespace
