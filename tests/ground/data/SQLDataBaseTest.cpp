#include "ground/data/db/SQLDataBase.h"

#include "engine/device/AppFolders.h"
#include "ground/data/db/ResumableReads.h"
#include "ground/data/db/SQLManager.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <fstream>
#include <gmock/gmock.h>
#include <thread>

using testing::AllOf;
using testing::HasSubstr;
using testing::StartsWith;
using testing::ThrowsMessage;

namespace {

struct Monster {
    int id;
    uint8_t kind;
    int16_t level;
    float rate;
    std::string name;
    COLUMNS(id, kind, level, rate, name)
};

struct ByPlace {
    int first;
    std::string third;
    int64_t pair[2];
    ALL_COLUMNS(first, SkippedColumn(), third, pair[0], pair[1])
};

class SQLDataBaseTest : public testing::Test {
protected:
    const std::string path = testing::TempDir() + "monsters";
    SQLDataBase db{SQLDataBaseType::MEMORY, ""};

    void SetUp() override { Fill(db); }
    void TearDown() override { std::filesystem::remove(path); }
    static void Fill(SQLDataBase& target) {
        target.ExecQuery("CREATE TABLE Monster(name, id, rate, level, kind);"
                         "INSERT INTO Monster VALUES('Slime, green', 7, 0.5, -3, 200), ('', 3, 1, 4, 0)");
    }
    void MakeFile(const std::string& key) const {
        SQLDataBase file(SQLDataBaseType::RESOURCE, path, key);
        Fill(file);
    }
};

TEST_F(SQLDataBaseTest, ColumnsAreReadByNameInAnyOrder) {
    const auto monsters = db.ReadSQLData<Monster>();
    ASSERT_EQ(monsters.size(), 2u);
    EXPECT_EQ(monsters[0].id, 7);
    EXPECT_EQ(monsters[0].kind, 200);
    EXPECT_EQ(monsters[0].level, -3);
    EXPECT_EQ(monsters[0].rate, 0.5f);
    EXPECT_EQ(monsters[0].name, "Slime, green");
    EXPECT_EQ(monsters[1].id, 3);
    EXPECT_EQ(db.SelectSQLInt("SELECT id FROM Monster"), std::vector({7, 3}));
    EXPECT_EQ(db.SelectSQLString("SELECT name FROM Monster"), (std::vector<std::string>{"Slime, green", ""}));
}

TEST_F(SQLDataBaseTest, TableReadByPositionSkipsColumns) {
    db.ExecQuery("CREATE TABLE Places(a, b, c, d, e); INSERT INTO Places VALUES(1, 'no', 'yes', 5000000000, -1)");
    const auto rows = db.ReadSQLData<ByPlace>("Places");
    ASSERT_EQ(rows.size(), 1u);
    EXPECT_EQ(rows[0].third, "yes");
    EXPECT_EQ(rows[0].pair[0], 5000000000);
    EXPECT_EQ(rows[0].pair[1], -1);
}

TEST_F(SQLDataBaseTest, UnreadableValueErrorNamesTableAndColumn) {
    const struct {
        const char* change;
        const char* expected;
    } cases[] = {
        {"UPDATE Monster SET kind = 300", "Monster.kind holds 300"},
        {"UPDATE Monster SET kind = -1", "Monster.kind holds -1"},
        {"UPDATE Monster SET level = 40000", "Monster.level holds 40000"},
        {"UPDATE Monster SET id = 3000000000", "Monster.id holds 3000000000"},
        {"UPDATE Monster SET rate = 1e300", "Monster.rate holds 1E+300"},
        {"ALTER TABLE Monster RENAME TO Other", "no such table: Monster"},
        {"DROP TABLE Monster; CREATE TABLE Monster(id, kind, level, rate)", "no such column: name"},
    };
    for (const auto& [change, expected] : cases) {
        SQLDataBase changed(SQLDataBaseType::MEMORY, "");
        Fill(changed);
        changed.ExecQuery(change);
        EXPECT_THAT([&] { changed.ReadSQLData<Monster>(); },
                    ThrowsMessage<SqliteException>(
                        AllOf(StartsWith("SQLite Error!! CoroutineSelectQuery:"), HasSubstr(expected))));
    }
    db.ExecQuery("CREATE TABLE ByPlace(a, b, c); INSERT INTO ByPlace VALUES(1, 2, 3)");
    EXPECT_THAT([&] { db.ReadSQLData<ByPlace>(); }, ThrowsMessage<SqliteException>(HasSubstr("ByPlace.column 4")));
}

TEST_F(SQLDataBaseTest, NullNumberReadsAsZeroAndIsReportedOnce) {
    LoggedErrors errors;
    db.ExecQuery("UPDATE Monster SET level = NULL, name = NULL");
    const auto monsters = db.ReadSQLData<Monster>();
    EXPECT_EQ(monsters[0].level, 0);
    EXPECT_EQ(monsters[0].name, "");
    EXPECT_THAT(errors.Take(), testing::ElementsAre(HasSubstr("Monster.level")));
}

TEST_F(SQLDataBaseTest, EncryptedFileIsReadFromMemoryOnceOpen) {
    MakeFile("00ff00ff00ff00ff");
    SQLDataBase copy(SQLDataBaseType::FILEToMemoryShare, path, "00ff00ff00ff00ff");
    SQLDataBase second(SQLDataBaseType::FILEToMemoryShare, path, "00ff00ff00ff00ff");
    std::filesystem::remove(path);
    copy.ExecQuery("DELETE FROM Monster");
    EXPECT_EQ(second.ReadSQLData<Monster>().size(), 2u);
}

TEST_F(SQLDataBaseTest, WrongOrMissingFileIsRefused) {
    const auto open = [&](const char* key) { SQLDataBase(SQLDataBaseType::FILEToMemoryShare, path, key); };
    const auto refused = ThrowsMessage<SqliteException>(HasSubstr(path));
    EXPECT_THAT([&] { open("aa"); }, refused); // no such file
    MakeFile("aa");
    open("aa");
    EXPECT_THAT([&] { open("bb"); }, refused);
    EXPECT_THAT([&] { open(""); }, refused);
    std::filesystem::resize_file(path, 1500);
    EXPECT_THAT([&] { open("aa"); }, refused);
    std::ofstream(path) << std::string(5000, 'x');
    EXPECT_THAT([&] { open("aa"); }, refused);
}

TEST_F(SQLDataBaseTest, ADataBaseOpensFromBytes) {
    MakeFile("");
    std::ifstream file(path, std::ios::binary);
    const auto bytes = std::make_shared<Bytes>(std::istreambuf_iterator<char>(file), std::istreambuf_iterator<char>());
    SQLDataBase stream(SQLDataBaseType::STREAM, "monsters", "", bytes);
    EXPECT_EQ(stream.ReadSQLData<Monster>().size(), 2u);
    EXPECT_THROW(stream.ExecQuery("DELETE FROM Monster"), SqliteException);
}

TEST_F(SQLDataBaseTest, BatchIsWrittenCompletelyOrNotAtAll) {
    ExpectError("Error!! UpdateQuery");
    db.ExecQuery("CREATE TABLE Once(id INTEGER PRIMARY KEY, value)");
    db.UpdateQuery("INSERT INTO Once VALUES(?, ?)", {{1, "a"}, {2, 0.5f}, {3, Bytes{1, 2}}});
    EXPECT_EQ(db.SelectSQLInt("SELECT count(*) FROM Once"), std::vector{3});
    EXPECT_THROW(db.UpdateQuery("INSERT INTO Once VALUES(?, ?)", {{4, "a"}, {1, "b"}}), SqliteException);
    EXPECT_EQ(db.SelectSQLInt("SELECT count(*) FROM Once"), std::vector{3});
}

TEST_F(SQLDataBaseTest, RunningReadFinishesAfterClose) {
    const auto connection = db.DB();
    SQLiteQuery query(*connection, "SELECT id FROM Monster");
    EXPECT_TRUE(query.Step());
    db.Close();
    db.Close();
    EXPECT_TRUE(query.Step());
    EXPECT_EQ(query.GetNextInteger(), 3);
    EXPECT_THROW(db.ReadSQLData<Monster>(), SqliteException);
}

TEST_F(SQLDataBaseTest, EachThreadGetsItsOwnError) {
    std::vector<std::jthread> readers;
    for (const std::string table : {"Bats", "Wolves", "Crabs", "Bees"})
        readers.emplace_back([this, table] {
            for (int i = 0; i < 200; i++) {
                ASSERT_THAT([&] { db.ReadSQLData<Monster>(table); }, ThrowsMessage<SqliteException>(HasSubstr(table)));
                ASSERT_EQ(db.ReadSQLData<Monster>().size(), 2u);
            }
        });
}

TEST_F(SQLDataBaseTest, BuiltInDatabaseIsFoundWithoutItsExtension) {
    ExpectError("no binary Sample/Pets");
    const Engine engine;
    const std::string assets = testing::TempDir() + "built-in";
    MakeFile("");
    std::filesystem::create_directories(assets + "/Sample");
    std::filesystem::rename(path, assets + "/Sample/Monsters.bytes");
    AppFolders::Set(assets);
    EXPECT_EQ(SQLDataBase(SQLDataBaseType::ResourceToMEMORY, "Sample/Monsters.db").Count("Monster"), 2);
    EXPECT_THROW(SQLDataBase(SQLDataBaseType::ResourceToMEMORY, "Sample/Pets.db"), SqliteException);
    std::filesystem::remove_all(assets);
}

TEST_F(SQLDataBaseTest, RegistryKeepsTheFirstOfEachNameAndClosesRemovedOnes) {
    const Engine engine;
    SQLManager& registry = SQLManager::Instance();
    MakeFile("");
    EXPECT_FALSE(registry.AddDataBase("monsters", "", SQLDataBaseType::MEMORY, ""));
    ASSERT_TRUE(registry.AddDataBase("monsters", path, SQLDataBaseType::FILE, ""));
    EXPECT_FALSE(registry.AddDataBase("monsters", path, SQLDataBaseType::MEMORY, ""));
    EXPECT_THROW(registry.AddDataBase("pets", path + "-none", SQLDataBaseType::FILE, ""), SqliteException);
    const auto first = registry.Item("monsters");
    EXPECT_EQ(first->DBType, SQLDataBaseType::FILE);
    EXPECT_THAT(registry.GetDBs(), testing::ElementsAre(first));
    registry.RemoveAll();
    EXPECT_FALSE(registry.Contain("monsters") || first->IsOpen());
}

TEST_F(SQLDataBaseTest, ResumableReadRunsInStepsAndReturnsItsResultOnce) {
    const Engine engine;
    Routine routine;
    std::string heard;
    const auto steps = [&]<class List>(Routine (ResumableReads::*read)(Observer<List>, std::string) const,
                                       const std::string& what) {
        heard = "";
        Observable<List>([&](const Observer<List>& out) { routine = (ResumableReads(db).*read)(out, what); })
            .Subscribe(nullptr, [&](const List& rows) { heard += std::to_string(rows.size()) + " rows"; },
                       [&](const Failure&) { heard += "failed"; });
        int count = 1;
        while (routine.Step()) count++;
        return std::to_string(count) + " steps, " + heard;
    };
    EXPECT_EQ(steps(&ResumableReads::ReadSQLData<Monster>, "Monster"), "2 steps, 2 rows");
    EXPECT_EQ(steps(&ResumableReads::ReadSQLDataQuery<Monster>, "SELECT id, kind, level, rate, name FROM Monster"),
              "4 steps, 2 rows");
    EXPECT_EQ(steps(&ResumableReads::SelectSQLString, "SELECT name FROM Monster"), "3 steps, 2 rows");
    EXPECT_THAT([&] { steps(&ResumableReads::SelectSQLInt, "SELECT 3000000000"); },
                ThrowsMessage<SqliteException>(StartsWith("SQLite Error!! step SelectSQLInt:")));
    EXPECT_EQ(heard, "failed");
    EXPECT_THAT([&] { steps(&ResumableReads::ReadSQLData<Monster>, "Pet"); },
                ThrowsMessage<SqliteException>(StartsWith("SQLite Error!! SelectSQL new SQLiteQuery:")));
}

} // namespace
