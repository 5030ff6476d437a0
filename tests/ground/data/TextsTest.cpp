#include "engine/Text.h"
#include "ground/core/edition/Language.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/texts/ClientText.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "ground/data/texts/TextReplacer.h"
#include "tests/ground/data/OwnFiles.h"
#include "tests/support/ground/LoggedErrors.h"

#include <set>
#include <thread>

namespace {

using cText::GetText;

class TextsTest : public OwnFiles {
protected:
    TextsTest() {
        WriteFile(assets + "/LocalLanguageTable.txt", "id\tkorean\tenglish\r\n"
                                                      "1\t하나\tlocal one\r\n"
                                                      "1\t또\tagain\r\n"
                                                      "2\t둘\r\n"
                                                      "3\t셋\t\tthree\r\n"
                                                      "4\t넷\r\n");
        UserGameSettings::SetLanguageSetting(2);
        OrvaneDataManager::Instance();
    }
    static void Read(const std::string& general, const std::string& scenario = "(0, '')") {
        for (const auto& [table, rows] : {std::pair{"LanguageData", general}, {"ScenarioData", scenario}})
            Write(Format("DROP TABLE IF EXISTS {0}; CREATE TABLE {0}(id, language); INSERT INTO {0} VALUES{1}", table,
                         rows));
        manager->ReadData(OrvaneDB::Instance());
    }
    static constexpr auto manager = OrvaneDataManager::languageDataManager;
};

TEST_F(TextsTest, FirstLocalLineOfAnIdCountsAndAMissingTextIsAnError) {
    AllowError("no text");
    EXPECT_EQ(GetText(1), "local one");
    EXPECT_EQ(GetText(2, "none"), "TEXT_ERROR");
    EXPECT_EQ(GetText(0, "none"), "none");
    UserGameSettings::SetLanguageSetting(1);
    EXPECT_EQ(GetText(2), "둘");
    EXPECT_EQ(cText::GetTextCode(2, 7), "둘\n[7]");
    EXPECT_EQ(cText::GetTextMessage(2, "why"), "둘\n[why]");
    EXPECT_EQ(cText::GetTextMessage(2, ""), "둘");
    UserGameSettings::SetLanguageSetting(9);
    EXPECT_EQ(GetText(1), "TEXT_ERROR");
}

TEST_F(TextsTest, LocalTextsComeFirstThenGeneralOnesThenScenarios) {
    Read("(1, 'general'), (10, 'first'), (10, 'second')", "(10, 'scenario'), (11, 'talk')");
    EXPECT_EQ(GetText(1), "local one");
    EXPECT_EQ(GetText(10), "first");
    EXPECT_EQ(GetText(11), "talk");
}

TEST_F(TextsTest, LocalRowWithoutTheLanguageDoesntHideADownloadedText) {
    Read("(2, 'two')", "(3, 'three')");
    EXPECT_EQ(GetText(2), "two");
    EXPECT_EQ(GetText(3), "three");
    EXPECT_EQ(GetText(4, "none"), "TEXT_ERROR");
}

TEST_F(TextsTest, ReadingAgainReplacesTheTexts) {
    AllowError("no text");
    Read("(10, 'old'), (11, 'gone')");
    Read("(10, 'new')");
    EXPECT_EQ(GetText(10), "new");
    EXPECT_EQ(GetText(11), "TEXT_ERROR");
    EXPECT_EQ(GetText(1), "local one");
}

TEST_F(TextsTest, LookupDuringAReadReturnsTheOldOrNewText) {
    const auto all = [](const char* text) {
        std::string rows;
        for (int id = 10; id < 400; id++) rows += Format("({0}, '{1}'),", id, text);
        return rows + "(0, '')";
    };
    Read(all("0"));
    std::atomic<bool> done = false;
    const std::jthread reader([&] {
        for (const char* text : {"1", "2", "3", "4", "5"}) Read(all(text));
        done = true;
    });
    while (!done) { // a later lookup never returns an older text, and never none
        const std::string first = GetText(10, "-"), last = GetText(399, "-"), again = GetText(10, "-");
        ASSERT_TRUE("0" <= first && first <= last && last <= again) << first << last << again;
    }
    EXPECT_EQ(GetText(399), "5");
}

TEST_F(TextsTest, FailedReadKeepsTheOldTexts) {
    Read("(10, 'old')");
    Write("UPDATE LanguageData SET language = 'new'; DROP TABLE ScenarioData");
    EXPECT_THROW(manager->ReadData(OrvaneDB::Instance()), SqliteException);
    EXPECT_EQ(GetText(10), "old");
}

TEST_F(TextsTest, TextCanBeReadDirectlyFromTheDatabase) {
    Read("(10, 'first'), (10, 'last')", "(10, 'scenario'), (11, 'talk')");
    int misses = 0;
    const auto missed = [&] { misses++; };
    EXPECT_EQ(manager->GetDBLanguageByID(10, missed, "none"), "last");
    EXPECT_EQ(manager->GetDBLanguageByID(11, missed, "none"), "talk");
    EXPECT_EQ(manager->GetDBLanguageByID(12, missed, "none"), "none");
    EXPECT_EQ(manager->GetLanguageByID(12, missed, "none"), "none");
    EXPECT_EQ(misses, 2);
    EXPECT_THAT([] { LanguageDataManager::GetDBLaguageData(OrvaneDB::Instance(), 1, "LanguageData --"); },
                testing::ThrowsMessage<SqliteException>(testing::StartsWith("SQLite Error!! SelectQuery:")));
}

TEST(TextReplacerTest, PlaceholdersAreFilledInOrderOfTheValues) {
    using namespace ReplacingValueType;
    auto replacer = TextLocalizerExtensions::GetReplacer("{count} {item_name} {count} {day}");
    replacer.AddValue(COUNT, 3).AddValue(ITEM_NAME, "{level} {count}").AddValue(LEVEL, 9).AddValue(COUNT, 5);
    EXPECT_EQ(replacer.Replace(), "5 9 {count} 5 {day}");
    EXPECT_EQ(replacer.Replace(), "5 9 {count} 5 {day}");
}

TEST(TextReplacerTest, NumbersHaveSeparatorsButYearsDont) {
    using namespace ReplacingValueType;
    auto replacer = TextLocalizerExtensions::GetReplacer("{count}, {year}, {start_year}, {value}");
    replacer.AddValue(COUNT, 12'000).AddValue(YEAR, 2026).AddValue(START_YEAR, 2026).AddValue(VALUE, "1000");
    EXPECT_EQ(replacer.Replace(), "12,000, 2026, 2026, 1000");
}

TEST(LanguageTest, SystemLanguagesAndEditionsChooseALanguage) {
    for (const auto& [system, key] : {std::pair{"de-AT", 8}, {"zh-TW", 3}, {"zh-CN", 4}, {"ko", 1}})
        EXPECT_EQ(Language::ToOrvaneLang(system)->Key, key) << system;
    EXPECT_FALSE(Language::ToOrvaneLang("es") || Language::ToOrvaneLang(""));
    EXPECT_EQ(Language::GetDefaultLanguageBySystemLanguage(ProjectType::Marlowe_TH, {}), Language::THAI);
}

// Most enumerators get their id from the previous one, so a missing or extra one shifts the others.
TEST(ClientTextTest, Has1392EnumeratorsWith1388Ids) {
    const std::string header = ReadFile("src/ground/data/texts/ClientText.h");
    const size_t begin = header.find('{') + 1;
    std::multiset<int> ids;
    int id = 0;
    for (const std::string& member : Text::Split(header.substr(begin, header.find('}') - begin), ",")) {
        if (Text::IsBlank(member)) continue;
        const size_t equals = member.find('=');
        id = equals == std::string::npos ? id + 1 : std::stoi(member.substr(equals + 1));
        ids.insert(id);
    }
    EXPECT_EQ(ids.size(), 1392u);
    EXPECT_EQ(std::set(ids.begin(), ids.end()).size(), 1388u);
    EXPECT_EQ(ClientText::TEXT_172, ClientText::TEXT_173_1);
    EXPECT_EQ(ClientText::TEXT_704, ClientText::O_TEXT_001);
}

} // namespace
