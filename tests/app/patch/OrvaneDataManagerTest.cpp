#include "ground/data/db/SQLManager.h"
#include "ground/data/tables/quests/MailContentsDataManager.h"
#include "tests/ground/data/OwnFiles.h"

namespace {

class OrvaneDataManagerTest : public OwnFiles {
protected:
    OrvaneDataManagerTest() {
        Write("CREATE TABLE MailContentsData(id, mail_type, icon, lid);"
              "INSERT INTO MailContentsData VALUES(7, 2, 'letter', 90011)");
    }
    static constexpr auto mail = OrvaneDataManager::mailContentsDataManager;
};

TEST_F(OrvaneDataManagerTest, ManagerReadsItsTableAndReportsProgress) {
    EXPECT_FALSE(mail);
    OrvaneDataManager::Instance();
    std::vector<std::pair<eDataManagerType, float>> progress;
    OrvaneDataManager::readDataNotifier().Add(nullptr,
                                              [&](auto type, float part) { progress.push_back({type, part}); });
    mail->Load(OrvaneDB::Instance());
    engine.Frame();

    const auto kind = eDataManagerType::MailContentsDataManager;
    EXPECT_THAT(progress, testing::ElementsAre(std::pair(kind, 0.f), std::pair(kind, 1.f)));
    ASSERT_TRUE(mail->GetMailContentsData(7));
    EXPECT_EQ(mail->GetMailContentsData(7)->lid, 90011);
}

TEST_F(OrvaneDataManagerTest, StepsIncludeEveryManagerExceptTiles) {
    OrvaneDataManager::Instance();
    std::vector<size_t> sizes;
    for (int step = -1; step <= 8; step++) sizes.push_back(OrvaneDataManager::GetReadDataActions(step).size());
    EXPECT_THAT(sizes, testing::ElementsAre(0, 2, 7, 6, 6, 8, 7, 6, 8, 0));
}

TEST_F(OrvaneDataManagerTest, ChangedFileIsReadAgainAfterClear) {
    const auto before = OrvaneDB::Instance().GameDB();
    EXPECT_EQ(OrvaneDB::Instance().GameDB(), before);
    Write("INSERT INTO MailContentsData VALUES(8, 2, 'letter', 90012)");
    EXPECT_EQ(before->Count("MailContentsData"), 1);
    EXPECT_EQ(OrvaneDB::Instance().GameDB()->Count("MailContentsData"), 2);
    EXPECT_FALSE(before->IsOpen());
}

TEST_F(OrvaneDataManagerTest, TheDataBasesCloseWithTheRoot) {
    OrvaneDB::Instance().GameDB();
    DestroyNow(Ref(&OrvaneDataManager::Instance()->Object()));
    EXPECT_EQ(SQLManager::Instance().Count(), 0u);
    EXPECT_FALSE(mail);
}

} // namespace
