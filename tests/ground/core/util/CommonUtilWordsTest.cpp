/*
 * Checks the word filter against a real table, and the character rules for names without one.
 * Words writes the rows to the game database in a temporary folder and then has the managers read
 * them, so the folder and the initialisation vector must be set first, which SetUp does. A check
 * takes word types, and each type has its own pair of columns: whether a word counts and whether
 * it also matches inside longer words.
 */
#include "ground/data/texts/CommonUtilWords.h"

#include "engine/Engine.h"
#include "engine/Text.h"
#include "engine/device/AppFolders.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/core/edition/Project.h"
#include "ground/data/db/SerializationConstants.h"
#include "ground/data/texts/CustomUtilsText.h"
#include "ground/data/texts/ProhibitedWordDataManager.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

using namespace CommonUtil;
using enum ProhibitWordType;

class ProhibitedWordsTest : public testing::Test {
protected:
    Engine engine;
    const std::string folder = testing::TempDir() + "words";

    void SetUp() override {
        AppFolders::Set("", folder);
        SerializationConstants::SetAES_IV("0123456789abcdef0123456789abcdef");
    }
    void TearDown() override { std::filesystem::remove_all(folder); }

    /// Creates the table with rows of id, word, check_name, name_partial, check_chat, chat_partial.
    void Words(const std::string& rows) {
        // A temporary, so this database object is gone before the managers read the table.
        SQLDataBase(SQLDataBaseType::RESOURCE, OrvaneMainDBType::GameDB->filePath(), SerializationConstants::AES_IV())
            .ExecQuery("CREATE TABLE ProhibitedWord(id, word, check_name, name_partial, check_chat, chat_partial);"
                       "INSERT INTO ProhibitedWord VALUES" + rows);
        OrvaneDataManager::Instance();
        ProhibitedWordDataManager::Instance()->ReadData(OrvaneDB::Instance());
    }
};

TEST_F(ProhibitedWordsTest, WholeWordsMatchOnlyAsSeparateWords) {
    EXPECT_FALSE(ProhibitedWordExist("bad")); // before the table is read
    // The empty word has its flags set but must match nothing, or harmless texts would be
    // prohibited too.
    Words("(1, 'bad', 0, 0, 1, 0), (2, '', 1, 1, 1, 1)");
    for (const char* text : {"bad", "so bad!", "(bad)", "한 bad, 글"}) EXPECT_TRUE(ProhibitedWordExist(text)) << text;
    // A letter on either side makes the word part of another, and Hangul counts as a letter too.
    for (const char* text : {"", "badly", "xbad", "-badx", "한bad", "Bad"})
        EXPECT_FALSE(ProhibitedWordExist(text)) << text;
    EXPECT_FALSE(ProhibitedWordExist("bad", {Name}));
    EXPECT_TRUE(ProhibitedWordExist("bad", {Name, Chat}));

    // One star stands for each character of the word, and the comma behind it goes as well.
    EXPECT_EQ(PurificationOfLanguage("so bad, badly"), "so *** badly");
    EXPECT_EQ(PurificationOfLanguage("badly 한 bad"), "badly 한 ***");
    EXPECT_EQ(PurificationOfLanguage("bad", {Name}), "bad");
}

TEST_F(ProhibitedWordsTest, HarmlessOccurrenceDoesntHideAnother) {
    // The search can't stop at the first harmless hit: in "abcd abc" the second occurrence counts,
    // and in "abcdfoo" the other word does.
    Words("(1, 'abc', 1, 0, 0, 0), (2, 'foo', 1, 1, 0, 0)");
    EXPECT_FALSE(ProhibitedWordExist("abcd", {Name}));
    for (const char* text : {"foo", "abcdfoo", "abcd abc"}) EXPECT_TRUE(ProhibitedWordExist(text, {Name})) << text;
}

TEST_F(ProhibitedWordsTest, PartialWordsMatchEverywhere) {
    Words("(1, '나쁜', 1, 1, 0, 0), (2, 'bad', 1, 0, 1, 1)");
    EXPECT_TRUE(ProhibitedWordExist("아나쁜이", {Name}));
    // Two stars, since characters are counted and not the six UTF-8 bytes.
    EXPECT_EQ(PurificationOfLanguage("아나쁜이", {Name}), "아**이");
    EXPECT_EQ(PurificationOfLanguage("badlybad"), "***ly***");
    EXPECT_FALSE(ProhibitedWordExist("badly", {Name}));
}

TEST_F(ProhibitedWordsTest, EditionCanIgnoreCase) {
    Words("(1, 'bad', 1, 0, 1, 0)");
    OrvaneUISettings settings;
    settings.prohibitedWordSetting._comparison = StringComparison::OrdinalIgnoreCase;
    CustomConfig::SetOrvaneUISettings(&settings);
    EXPECT_TRUE(ProhibitedWordExist("BAD"));
    EXPECT_EQ(PurificationOfLanguage("so Bad"), "so ***");
}

TEST(NameChecksTest, AllowedCharactersOfNames) {
    for (const char* name : {"", "Knight1", "기사", "騎士", "ナイト", "อัศวิน"})
        EXPECT_FALSE(IsSpecialCharacter(name)) << name;
    // A space is special here but passes the check below, which in turn refuses an empty name.
    for (const char* name : {"a b", "a_b", "Рыцарь", "é", "😀"}) EXPECT_TRUE(IsSpecialCharacter(name)) << name;
    for (const char* name : {"Рыцарь 1", "é", "อัศวิน"}) EXPECT_TRUE(HasOnlyLetterAndDecimal(name)) << name;
    for (const char* name : {"", "a_b", "😀"}) EXPECT_FALSE(HasOnlyLetterAndDecimal(name)) << name;

    EXPECT_TRUE(CustomUtils::IsValidCJKText("1") && CustomUtils::IsValidCJKText("한a"));
    EXPECT_FALSE(CustomUtils::IsValidCJKText("") || CustomUtils::IsValidCJKText("Рыцарь"));
}

} // namespace
