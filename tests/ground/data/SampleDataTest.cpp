#include "sample/files/SampleData.h"

#include "engine/Engine.h"
#include "engine/Errors.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Preferences.h"
#include "ground/core/edition/Language.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/db/ResourceToDB.h"
#include "ground/data/db/SerializationConstants.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "ground/data/texts/ProhibitedWordDataManager.h"
#include "ground/data/texts/cText.h"
#include "sample/files/TextTable.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <gmock/gmock.h>

namespace {

class SampleDataTest : public testing::Test {
protected:
    const std::string folder = testing::TempDir() + "sample";
    Engine engine;
    void SetUp() override {
        AppFolders::Set("", folder);
        SerializationConstants::SetAES_IV("00112233445566778899aabbccddeeff");
        UserGameSettings::SetLanguageSetting(2);
    }
    void TearDown() override { std::filesystem::remove_all(folder); }
};

TEST_F(SampleDataTest, EveryTableManagerReadsTheSampleWorld) {
    EXPECT_EQ(BasisType::CHAR_MAX_LEVEL->GetInt(), 0);
    SampleData::Load();
    EXPECT_EQ(BasisType::CHAR_MAX_LEVEL->GetInt(), 80);
    ExpectError("147:reserved");
    EXPECT_EQ(BasisType::RESERVE_TYPE_0->GetInt(), 0);
    EXPECT_EQ(ProhibitedWordDataManager::Instance()->GetProhibitedWords()[0].Text, "admin");
}

TEST_F(SampleDataTest, DownloadsBecomeTablesAndATextOfEachLanguageShows) {
    AllowError("no text");
    const std::string key = SerializationConstants::AES_IV();
    const std::pair<int, const char*> places[] = {{1, "버들 초원"},      {2, "Willow Meadow"}, {3, "柳樹草原"},
                                                  {4, "柳树草原"},       {5, "柳の草原"},      {6, "ทุ่งหลิว"},
                                                  {7, "Pré aux Saules"}, {8, "Weidenwiese"}};
    OrvaneDataManager::Instance();
    for (const auto& [language, name] : places) {
        UserGameSettings::SetLanguageSetting(language);
        for (const OrvaneDataDBType* type : {+OrvaneDataDBType::LANGUAGE, +OrvaneDataDBType::SCENARIO_LANGUAGE}) {
            const std::string_view code = Language::GetByKey(language)->Code;
            const std::string file = SampleData::FileName(*type, code);
            const auto [plain, zipped] = SampleData::Download(file, SampleData::Content(*type, code), key);
            SQLHelper::ResourceToDB(key, *type, file, language % 2, language % 2 ? zipped : plain);
        }
        OrvaneDB::Instance().Clear();
        LanguageDataManager::Instance()->ReadData(OrvaneDB::Instance());
        EXPECT_EQ(cText::GetText(100002), name);
        EXPECT_NE(cText::GetText(150001), "TEXT_ERROR");
        EXPECT_EQ(LanguageDataManager::Instance()->GetDBLanguageByID(100002, "none"), name);
    }
    EXPECT_EQ(cText::GetText(1), "TEXT_ERROR");
    EXPECT_EQ(cText::GetText(1, "none"), "none");
    EXPECT_EQ(LanguageDataManager::Instance()->GetDBLanguageByID(1, "none"), "none");
}

TEST_F(SampleDataTest, DownloadDependsOnTheEdition) {
    AllowError("no text");
    const OrvaneDataDBType& type = *OrvaneDataDBType::CASH_SHOP;
    const std::string key = SerializationConstants::AES_IV(), file = SampleData::FileName(type);
    SampleData::Load();
    for (const auto& [edition, tab] : {std::pair{11, 90}, {12, 12}}) {
        const std::string content = SampleData::Content(type, "EN", edition);
        SQLHelper::ResourceToDB(key, type, file, false, SampleData::Download(file, content, key).plain);
        OrvaneDB::Instance().Clear();
        CashShopDataManager::Instance()->ReadData(OrvaneDB::Instance());
        EXPECT_EQ(CashShopDataManager::Instance()->GetCashShopData(200)->shop_tab, tab);
    }
}

TEST_F(SampleDataTest, EditionCanMultiplyValues) {
    const auto made = std::make_shared<SQLDataBase>(SQLDataBaseType::MEMORY, "measures");
    TextTable::Add(*made, "Blows", "id | damage\n---\n1 | 50\n2 | 75");
    TextTable::Change(*made, "Blows", "1=1 | damage=damage*100\nid=2 | damage=3");
    EXPECT_THAT(made->SelectSQLString("SELECT damage FROM Blows ORDER BY id"), testing::ElementsAre("5000", "3"));
}

TEST_F(SampleDataTest, EditionHasItsOwnTextsInEachLanguage) {
    for (const auto& [language, word] : {std::pair{"EN", "coin"}, {"KR", "동전"}, {"FR", "coin"}}) {
        const auto made = std::make_shared<SQLDataBase>(SQLDataBaseType::MEMORY, "words");
        TextTable::Add(*made, "Words", "id | EN text | KR text\n---\n1 | gem | 보석", language);
        TextTable::Change(*made, "Words", "id=1 | EN=coin | KR=동전", language);
        EXPECT_THAT(made->SelectSQLString("SELECT language FROM Words"), testing::ElementsAre(word));
    }
}

TEST_F(SampleDataTest, BuiltInTextsFollowTheLanguageUntilTheTablesAreRead) {
    AllowError("no text");
    constexpr int retry = 261549;
    const std::string english = cText::GetText(retry);
    EXPECT_NE(english, "TEXT_ERROR");
    UserGameSettings::SetLanguageSetting(8);
    const std::string german = cText::GetText(retry);
    EXPECT_NE(german, english);

    SampleData::Load("DE");
    EXPECT_EQ(cText::GetText(retry), german);
    UserGameSettings::SetLanguageSetting(2);
    EXPECT_EQ(cText::GetText(retry), german);

    Preferences::SetInt(OrvaneDataDBType::LANGUAGE->GetDataTypeKey(), 5);
    LanguageDataManager::Instance()->ResetCurLanguage();
    LanguageDataManager::Instance()->Refresh();
    EXPECT_EQ(cText::GetText(retry), english);
    EXPECT_EQ(cText::GetText(100002), "TEXT_ERROR");
    EXPECT_FALSE(Preferences::Has(OrvaneDataDBType::LANGUAGE->GetDataTypeKey()));
}

TEST_F(SampleDataTest, RangeRepeatsItsRowAndABlobContainsItsBytes) {
    const SQLDataBase db(SQLDataBaseType::MEMORY, "");
    TextTable::Add(db, "Tiles", "x | y | note text | bytes blob\n---\n-1..0 | 10..35 by 20 | so..on | 1 0 255");
    EXPECT_THAT(db.SelectSQLString("SELECT x || ',' || y || note || hex(bytes) FROM Tiles"),
                testing::ElementsAre("-1,10so..on0100FF", "-1,30so..on0100FF", "0,10so..on0100FF", "0,30so..on0100FF"));
    EXPECT_THROW(TextTable::Add(db, "Tiles", "x\n---\n1..5 by 0"), FormatError);
}

TEST_F(SampleDataTest, TableIsMadeFromText) {
    const SQLDataBase db(SQLDataBaseType::MEMORY, "");
    TextTable::Add(db, "Shop", "// comment\nid | EN text | KR text | rate real\nsold\n---\n"
                               "1 | a, b\\|c | 가 | 0.5 // rest\n\n2 | x=1\\n | | | 7\n-3 | sold=4 | EN=http://z", "KR");
    const auto rows = db.SelectQuery("SELECT * FROM Shop");
    ASSERT_EQ(rows.Rows.size(), 3u);
    EXPECT_THAT(rows.Columns, testing::ElementsAre("id", "language", "rate", "sold"));
    EXPECT_EQ(rows.Item(0).Item("language"), SQLValue("가"));
    EXPECT_EQ(rows.Item(0).Item("rate"), SQLValue(0.5));
    EXPECT_EQ(rows.Item(1).Item("language"), SQLValue("x=1\n"));
    EXPECT_EQ(rows.Item(1).Item("sold"), SQLValue(int64_t{7}));
    EXPECT_EQ(rows.Item(2).Item("language"), SQLValue("http://z"));
    EXPECT_THAT([&] { TextTable::Add(db, "Shop", "id\n---\n1\nx"); },
                testing::ThrowsMessage<FormatError>(testing::HasSubstr("Shop, line 4")));
    EXPECT_THAT(
        [&] {
            TextTable::Add(db, "Words", "id | EN text\n---\n1 | a", "EN", {{"x", "2 | b"}, {"y", "2 | c"}});
        },
        testing::ThrowsMessage<FormatError>("Words/y, line 1: 2 is already defined in Words/x"));
}

TEST_F(SampleDataTest, MistakesInATableAreNamed) {
    const SQLDataBase db(SQLDataBaseType::MEMORY, "");
    const auto refusal = [&](const std::string& rows, const std::string& more = "") -> std::string {
        try {
            TextTable::Add(db, "Shop", "id | note text | sold\n---\n" + rows, "EN", {{"more", more}});
        } catch (const FormatError& error) {
            return error.what();
        }
        return "";
    };
    EXPECT_EQ(refusal("1 | sould=4"), "Shop, line 3: there is no column 'sould'");
    EXPECT_EQ(refusal("1 | <tag=4>"), "");
    // rows of one file may belong together
    EXPECT_EQ(refusal("1\n2\n2", "\uFEFF3\r\n2"), "Shop/more, line 2: 2 is already defined in Shop");
    EXPECT_EQ(refusal("1 | \xB0\xA1"), "Shop, line 3: save the file as UTF-8"); // Korean in another encoding
}

} // namespace
