#include "ground/data/db/TableLoading.h"

#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/db/SerializationConstants.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/cText.h"
#include "sample/files/SampleData.h"
#include "tests/support/ground/Await.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace {

class TableLoadingTest : public testing::Test {
protected:
    TableLoadingTest() {
        AppFolders::Set("", folder);
        SerializationConstants::SetAES_IV("0123456789abcdef0123456789abcdef");
        UserGameSettings::SetLanguageSetting(2);
        SampleData::Install();
        OrvaneDataManager::Instance()->OnDBReadComplete.Add(nullptr, [this] { completions++; });
    }
    ~TableLoadingTest() override {
        PlatformLog::SetReceiver({});
        std::filesystem::remove_all(folder);
    }

    /// Returns "done" or the error message.
    std::string Load() {
        std::string end;
        ReadAllTables().Subscribe(
            nullptr, [this](float read) { progress.push_back(Engine::IsMainThread() ? read : -1); },
            [&](const Failure& failure) { end += failure.Message(); }, [&] { end += "done"; });
        EXPECT_TRUE(Await([&] { engine.Frame(); }, [&] { return !end.empty(); }));
        return end;
    }
    static void Change(const std::string& sql) {
        SQLDataBase(SQLDataBaseType::RESOURCE, OrvaneMainDBType::GameDB->filePath(), SerializationConstants::AES_IV())
            .ExecQuery(sql);
    }

    const std::string folder = testing::TempDir() + "TableLoading";
    std::vector<float> progress;
    int completions = 0;
    Engine engine;
};

TEST_F(TableLoadingTest, TablesLoadOnWorkersAndProgressArrivesOnTheMainThread) {
    std::atomic<int> onWorkers = 0, onMain = 0;
    PlatformLog::SetReceiver([&](LogKind, std::string_view line) {
        if (line.ends_with(" : ReadData] End")) (Engine::IsMainThread() ? onMain : onWorkers)++;
    });
    ASSERT_EQ(Load(), "done");

    EXPECT_EQ(onMain, 0);
    EXPECT_EQ(onWorkers, 48);
    EXPECT_EQ(completions, 1);
    EXPECT_EQ(BasisType::CHAR_MAX_LEVEL->GetInt(), 80);
    EXPECT_EQ(cText::GetText(100002), "Willow Meadow");
    EXPECT_TRUE(std::ranges::is_sorted(progress));
    EXPECT_THAT(progress, testing::IsSupersetOf({0.f, 7.f, 47.f, 50.f})); // 47 tables report progress; 50 is the end
}

TEST_F(TableLoadingTest, BadDataEndsLoadingWithAnErrorAndKeepsTheFiles) {
    const std::string path = OrvaneMainDBType::GameDB->filePath(), key = SerializationConstants::AES_IV();
    const std::pair<std::function<void()>, std::string> cases[] = {
        {[] { Change("DROP TABLE MailContentsData"); }, "no such table: MailContentsData"},
        {[] { Change("UPDATE BasisData SET data_unit = 256"); }, "BasisData.data_unit holds 256"},
        {[] { SerializationConstants::SetAES_IV("ffffffffffffffffffffffffffffffff"); }, OrvaneMainDBType::dirPath()},
        {[&] { std::filesystem::resize_file(path, std::filesystem::file_size(path) - 100); }, path},
        {[&] { WriteFile(path, ReadFile(path).replace(50000, 8, "changed!")); }, path},
        {[&] { WriteFile(path, std::string(5000, 'x')); }, path},
    };
    for (const auto& [spoil, expected] : cases) {
        SerializationConstants::SetAES_IV(key);
        SampleData::Install();
        spoil();
        const std::string before = OrvaneMainDBType::GameDB->FileHash();
        EXPECT_THAT(Load(), testing::HasSubstr(expected));
        EXPECT_EQ(OrvaneMainDBType::GameDB->FileHash(), before);
    }
    EXPECT_EQ(completions, 0);
}

TEST_F(TableLoadingTest, TwoFailuresAreReportedOnceAndARetrySucceeds) {
    Change("DROP TABLE BasisData; DROP TABLE LanguageData");
    const std::string end = Load();
    EXPECT_THAT(end, testing::MatchesRegex("SQLite Error[^S]*SelectQuery:SQLite [^S]*(Basis|Language)Data"));
    EXPECT_EQ(completions, 0);

    SampleData::Install();
    EXPECT_EQ(Load(), "done");
    EXPECT_EQ(completions, 1);
}

TEST_F(TableLoadingTest, CancelledLoadStopsBeforeTheNextOneStarts) {
    ReadAllTables().Subscribe(nullptr, [] {}).Dispose();
    EXPECT_EQ(Load(), "done");
    EXPECT_EQ(completions, 1);
    EXPECT_TRUE(std::ranges::is_sorted(progress));
}

} // namespace
