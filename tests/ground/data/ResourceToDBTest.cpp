#include "ground/data/db/ResourceToDB.h"

#include "engine/Engine.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "ground/core/util/AesEncrypter.h"
#include "ground/data/db/MD5HAshCompare.h"
#include "ground/data/db/OrvaneDB.h"
#include "ground/data/db/SerializationConstants.h"
#include "tests/support/ground/FullDisk.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <gmock/gmock.h>
#include <thread>
#include <zip.h>

namespace {

const std::string key = "00112233445566778899aabbccddeeff";

class ResourceToDBTest : public testing::Test {
protected:
    Engine engine;
    const std::string folder = testing::TempDir() + "Jo's install"; // the quote must not break any SQL

    void SetUp() override {
        std::filesystem::create_directories(folder);
        AppFolders::Set("", folder);
        SerializationConstants::SetAES_IV(key);
    }
    void TearDown() override { std::filesystem::remove_all(folder); }

    std::string PlainFile(const std::string& sql) const {
        const std::string path = folder + "/plain";
        std::filesystem::remove(path);
        SQLDataBase(SQLDataBaseType::RESOURCE, path).ExecQuery(sql);
        return ReadFile(path);
    }
    std::string Zipped(const std::vector<std::pair<std::string, std::string>>& entries) const {
        const std::string path = folder + "/archive";
        std::filesystem::remove(path);
        zip_t* zip = zip_open(path.c_str(), ZIP_CREATE, nullptr);
        for (const auto& [name, bytes] : entries)
            zip_file_add(zip, name.c_str(), zip_source_buffer(zip, bytes.data(), bytes.size(), 0), 0);
        EXPECT_EQ(zip_close(zip), 0);
        return ReadFile(path);
    }
    static Bytes Encrypted(const std::string& plain) { return AesEncrypter(key).encrypt(BytesOf(plain)); }
    static std::vector<int> Values(const OrvaneMainDBType* type, const std::string& table) {
        OrvaneDB::Instance().Clear();
        type->ConnectDB();
        return type->data()->SelectSQLInt("SELECT value FROM " + table);
    }
    size_t FilesThere() const {
        const std::filesystem::directory_iterator files(OrvaneMainDBType::dirPath());
        return static_cast<size_t>(std::distance(begin(files), end(files)));
    }
};

const auto& basis = *OrvaneDataDBType::BASIS;
const auto& mail = *OrvaneDataDBType::MAIL_CONTENTS;
const auto& tiles = *OrvaneDataDBType::MAP_TILE;

TEST_F(ResourceToDBTest, TablesAreMergedAndReplacedOneByOne) {
    std::vector<float> progress;
    SQLHelper::ResourceToDB(key, basis, "BasisDataDB_1", false,
                            Encrypted(PlainFile("CREATE TABLE BasisData(value); INSERT INTO BasisData VALUES(1), (2)")),
                            [&](float part) { progress.push_back(part); });
    EXPECT_THAT(progress, testing::ElementsAre(0, .05, .1, .15, .2, .25, .3, .4, .5, .6, .7, .8, .9, 1));
    const std::string newer = PlainFile("CREATE TABLE MailContentsData(value); INSERT INTO MailContentsData VALUES(5)");
    SQLHelper::ResourceToDB(key, mail, "MailContentsDataDB_7", true,
                            Encrypted(Zipped({{"../outside", "x"}, {"MailContentsDataDB_7", newer}})));
    SQLHelper::ResourceToDB(key, basis, "BasisDataDB_2", false,
                            Encrypted(PlainFile("CREATE TABLE BasisData(value); INSERT INTO BasisData VALUES(3)")));
    EXPECT_EQ(Values(OrvaneMainDBType::GameDB, "BasisData"), std::vector{3});
    EXPECT_EQ(Values(OrvaneMainDBType::GameDB, "MailContentsData"), std::vector{5});
    EXPECT_EQ(FilesThere(), 1u);
    EXPECT_FALSE(std::filesystem::exists(folder + "/cache/outside"));
}

TEST_F(ResourceToDBTest, DatabaseIsStoredEncryptedAndReplacesTheOldOne) {
    for (const int value : {1, 2}) {
        const std::string plain = PlainFile("CREATE TABLE Tile(value); CREATE INDEX i ON Tile(value);"
                                            "INSERT INTO Tile VALUES(" + std::to_string(value) + ")");
        SQLHelper::ResourceToDB(key, tiles, "MAP_TILE_3", value == 2,
                                Encrypted(value == 2 ? Zipped({{"MAP_TILE_3", plain}}) : plain));
        EXPECT_EQ(Values(OrvaneMainDBType::TileDB, "Tile"), std::vector{value});
    }
    EXPECT_THAT(ReadFile(OrvaneMainDBType::TileDB->filePath()),
                testing::AllOf(testing::Not(testing::HasSubstr("SQLite")), testing::Not(testing::HasSubstr("CREATE"))));
    EXPECT_EQ(FilesThere(), 1u);
}

TEST_F(ResourceToDBTest, BadDownloadChangesNothing) {
    ExpectError("broken padding");
    ExpectError("BasisData : 2");
    ExpectError("MAP_TILE : 2");
    const std::string good = PlainFile("CREATE TABLE BasisData(value); INSERT INTO BasisData VALUES(1)");
    SQLHelper::ResourceToDB(key, basis, "BasisDataDB_1", false, Encrypted(good));
    SQLHelper::ResourceToDB(key, tiles, "MAP_TILE_1", false, Encrypted(good));

    std::string damaged = PlainFile("CREATE TABLE Other(value); CREATE TABLE BasisData(value); CREATE TABLE Last(a);"
                                    "PRAGMA writable_schema = ON; DELETE FROM sqlite_master WHERE name = 'Last'");
    Bytes otherKey = AesEncrypter("ffffffffffffffffffffffffffffffff").encrypt(BytesOf(good));
    const struct {
        const char* what;
        bool zip;
        Bytes bytes;
    } cases[] = {
        {"another key", false, otherKey},
        {"nothing", false, {}},
        {"no data base", false, Encrypted("hello")},
        {"cut short", false, Encrypted(good.substr(0, good.size() / 2))},
        {"an empty file", false, Encrypted("")},
        {"without its last byte", false, Encrypted(good.substr(0, good.size() - 1))},
        {"a lost page", false, Encrypted(damaged)},
        {"no archive", true, Encrypted(good)},
        {"another entry", true, Encrypted(Zipped({{"Other_1", good}}))},
    };
    for (const auto& [what, zip, bytes] : cases) {
        EXPECT_ANY_THROW(SQLHelper::ResourceToDB(key, basis, "BasisDataDB_2", zip, bytes)) << what;
        EXPECT_ANY_THROW(SQLHelper::ResourceToDB(key, tiles, "MAP_TILE_2", zip, bytes)) << what;
    }
    const char* const view = "CREATE TABLE Other(value); CREATE VIEW BasisData AS SELECT * FROM Other;";
    const std::string disguised = std::string(view) +
                                  "PRAGMA writable_schema = ON;"
                                  "UPDATE sqlite_master SET type = 'table', rootpage = 2";
    // newer versions of SQLite refuse a disguised view themselves
    const auto refused = testing::ContainsRegex("more than tables|malformed database schema");
    for (const std::string& more :
         {std::string(view), disguised, std::string("CREATE VIRTUAL TABLE BasisData USING fts3(value)")})
        for (const OrvaneDataDBType* type : {&basis, &tiles})
            EXPECT_THAT([&] { SQLHelper::ResourceToDB(key, *type, "X_2", false, Encrypted(PlainFile(more))); },
                        testing::ThrowsMessage<std::exception>(refused));
    const std::string calling = "CREATE TABLE Tile(value); CREATE INDEX i ON Tile(zeroblob(value))";
    EXPECT_THAT([&] { SQLHelper::ResourceToDB(key, tiles, "X_2", false, Encrypted(PlainFile(calling))); },
                testing::ThrowsMessage<SqliteException>(testing::HasSubstr("function: zeroblob")));
    EXPECT_THAT(
        [&] { SQLHelper::ResourceToDB(key, basis, "X_2", false, Encrypted(PlainFile("CREATE TABLE Other(value)"))); },
        testing::ThrowsMessage<FormatError>(testing::HasSubstr("lacks the table BasisData")));
    EXPECT_EQ(Values(OrvaneMainDBType::GameDB, "BasisData"), std::vector{1});
    EXPECT_EQ(Values(OrvaneMainDBType::TileDB, "BasisData"), std::vector{1});
    EXPECT_EQ(FilesThere(), 2u);
}

TEST_F(ResourceToDBTest, FailedWriteIsReportedAndKeepsTheOldFile) {
    ExpectError("BasisData : 2");
    ExpectError("MAP_TILE : 2");
    const Bytes small = Encrypted(PlainFile("CREATE TABLE BasisData(value); INSERT INTO BasisData VALUES(1)"));
    const Bytes large = Encrypted(PlainFile("CREATE TABLE BasisData AS SELECT 2 AS value, zeroblob(200000)"));
    for (const OrvaneDataDBType* type : {&basis, &tiles}) {
        SQLHelper::ResourceToDB(key, *type, "1", false, small);
        {
            const FullDisk disk(50000);
            EXPECT_THROW(SQLHelper::ResourceToDB(key, *type, "2", false, large), SqliteException);
        }
        EXPECT_EQ(Values(type->mainDBType, "BasisData"), std::vector{1});
    }
    EXPECT_EQ(FilesThere(), 2u);
}

TEST_F(ResourceToDBTest, OnlyTheExpectedTableIsCopied) {
    SQLHelper::ResourceToDB(key, basis, "BasisDataDB_1", false, Encrypted(PlainFile(
        "CREATE TABLE BasisData(value); CREATE TABLE ItemData(value);"
        "CREATE TRIGGER t AFTER INSERT ON BasisData BEGIN DELETE FROM ItemData; END")));
    EXPECT_THAT(OrvaneDB::Instance().GameDB()->SelectSQLString("SELECT name FROM sqlite_master"),
                testing::ElementsAre("BasisData"));
}

TEST_F(ResourceToDBTest, EntryAboveTheSizeLimitIsntUnpacked) {
    ExpectError("MAP_TILE : 1");
    std::string archive = Zipped({{"MAP_TILE_1", std::string(1000, 'x')}});
    archive[archive.rfind("PK\1\2") + 27] = 0x40; // claims a size of a gigabyte, by its highest byte
    EXPECT_THAT([&] { SQLHelper::ResourceToDB(key, tiles, "MAP_TILE_1", true, Encrypted(archive)); },
                testing::ThrowsMessage<FormatError>(testing::HasSubstr("too large")));
}

TEST_F(ResourceToDBTest, KeyIsInNoLogOrFile) {
    const std::string other = "ffeeddccbbaa99887766554433221100";
    const std::string plain = PlainFile("CREATE TABLE BasisData(value)");
    std::string written;
    PlatformLog::SetReceiver([&](LogKind, std::string_view line) { written += line; });
    for (const OrvaneDataDBType* type : {&basis, &tiles})
        SQLHelper::ResourceToDB(key, *type, "1", false, Encrypted(plain));
    OrvaneDB::Instance().GameDB();
    OrvaneMainDBType::SetmdbVer(1);
    for (const Bytes& bytes : {Encrypted(plain), AesEncrypter(other).encrypt(BytesOf(plain))})
        EXPECT_ANY_THROW(SQLHelper::ResourceToDB(other, basis, "2", false, bytes));
    PlatformLog::SetReceiver({});
    EXPECT_THAT(written, testing::HasSubstr("BasisData : 2"));

    for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
        if (file.is_regular_file()) written += ReadFile(file.path());
    for (const std::string& secret : {key, other})
        for (const std::string& form :
             {secret, TextFrom(AesEncrypter::hex2Byte(secret)), Crypto::ToHex(Crypto::Sha256(BytesOf(secret)))})
            EXPECT_EQ(written.find(form), std::string::npos);
}

TEST_F(ResourceToDBTest, SeveralTablesCanBeInstalledAtTheSameTime) {
    std::vector<std::thread> workers;
    for (const OrvaneDataDBType& type : OrvaneDataDBType::GetValues().first(12))
        workers.emplace_back([&type, bytes = Encrypted(PlainFile(Format("CREATE TABLE {0} AS SELECT {1} AS value",
                                                                        type.tableName(), int{type.Key})))] {
            SQLHelper::ResourceToDB(key, type, type.fileName() + "_1", false, bytes);
        });
    for (std::thread& worker : workers) worker.join();
    for (const OrvaneDataDBType& type : OrvaneDataDBType::GetValues().first(12))
        EXPECT_EQ(Values(OrvaneMainDBType::GameDB, type.tableName()), std::vector<int>{type.Key});
}

TEST_F(ResourceToDBTest, VersionsAndHashesAreSaved) {
    EXPECT_EQ(OrvaneMainDBType::mdbVer(), -1);
    EXPECT_EQ(OrvaneDataDBType::GetByKey(100), OrvaneDataDBType::CLIENT);
    EXPECT_EQ(basis.fileName(), "BasisDataDB");
    EXPECT_EQ(tiles.fileName(), "MAP_TILE");
    WriteFile(OrvaneMainDBType::GameDB->filePath(), "abc");
    EXPECT_EQ(OrvaneMainDBType::GameDB->FileHash(), "900150983CD24FB0D6963F7D28E17F72");
    EXPECT_EQ(OrvaneMainDBType::GameDB->mdbHash(), "");
    OrvaneMainDBType::GameDB->SetmdbHash(MD5HAshCompare::GetHash(BytesOf("abc")));
    EXPECT_EQ(Preferences::GetText("MDB_HASH_EMAIN"), OrvaneMainDBType::GameDB->FileHash());

    Preferences::SetInt("data_TitleData", 3);
    OrvaneDataDBType::ClearVersionPrefsData();
    EXPECT_FALSE(Preferences::Has("data_TitleData"));
}

} // namespace
