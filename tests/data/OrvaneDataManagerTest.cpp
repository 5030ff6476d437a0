/*
 * Checks that the tables are read from data base files in steps, and that an open data base keeps
 * its rows until it is cleared. The fixture writes the same small table into the file of each data
 * base type and removes the folder afterwards. One test runs the read actions of steps 0 to 4 and
 * collects the progress they report. The other changes the files behind a data base that is
 * already open.
 */
#include "data/db/OrvaneDataMono.h"
#include "data/db/SerializationConstants.h"
#include "items/use/MailContentsDataManager.h"

#include "engine/AppFolders.h"
#include "engine/Engine.h"
#include "sample/server/SampleData.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace {

class OrvaneDataManagerTest : public testing::Test {
protected:
    Engine engine;
    const std::string folder = testing::TempDir() + "tables";

    void SetUp() override {
        AppFolders::Set("", folder);
        // Write passes this vector to each data base it opens, so it has to be set first.
        SerializationConstants::SetAES_IV("0123456789abcdef0123456789abcdef");
        Write("INSERT INTO MailContentsData VALUES(7, 2, 'letter', 90011)");
    }
    void TearDown() override { std::filesystem::remove_all(folder); }
    static void Write(const std::string& sql) {
        // A test can call Write again: IF NOT EXISTS keeps the table with its earlier rows, and
        // the new statement adds to them.
        for (const OrvaneMainDBType& type : OrvaneMainDBType::GetValues())
            SQLDataBase(SQLDataBaseType::RESOURCE, type.filePath(), SerializationConstants::AES_IV())
                .ExecQuery("CREATE TABLE IF NOT EXISTS MailContentsData(id, mail_type, icon, lid);" + sql);
    }
};

TEST_F(OrvaneDataManagerTest, AManagerReadsItsTableInItsStepAndTellsItsProgress) {
    SampleData::Install(); // the other managers of the steps need their tables
    Write("INSERT INTO MailContentsData VALUES(7, 2, 'letter', 90011)");
    EXPECT_FALSE(OrvaneDataManager::mailContentsDataManager);
    OrvaneDataManager::Instance();
    std::vector<std::pair<eDataManagerType, float>> progress;
    OrvaneDataManager::readDataNotifier().Add(nullptr, [&](auto type, float part) { progress.emplace_back(type, part); });

    for (int step = 0; step <= 4; step++)
        for (const auto& read : OrvaneDataManager::GetReadDataActions(step)) read(OrvaneDB::Instance());
    engine.Frame();

    const auto mail = eDataManagerType::MailContentsDataManager;
    // Other managers report their progress too, so the list may hold more than these two entries.
    EXPECT_THAT(progress, testing::IsSupersetOf({std::pair(mail, 0.f), std::pair(mail, 1.f)}));
    ASSERT_TRUE(OrvaneDataManager::mailContentsDataManager->GetMailContentsData(7));
    EXPECT_EQ(OrvaneDataManager::mailContentsDataManager->GetMailContentsData(7)->lid, 90011);
    EXPECT_TRUE(OrvaneDataManager::GetReadDataActions(8).empty());
    EXPECT_TRUE(OrvaneDataManager::GetReadDataActions(-1).empty());
}

TEST_F(OrvaneDataManagerTest, AChangedFileIsReadAfterClear) {
    const auto rows = [] { return OrvaneDB::Instance().GameDB()->ReadSQLData<MailContentsData>().size(); };
    EXPECT_EQ(rows(), 1u);
    Write("INSERT INTO MailContentsData VALUES(8, 2, 'letter', 90012)");
    // The files now hold the ids 7 and 8, but the open data base still answers with one row.
    EXPECT_EQ(rows(), 1u);
    OrvaneDB::Instance().Clear();
    EXPECT_EQ(rows(), 2u);
}

} // namespace
