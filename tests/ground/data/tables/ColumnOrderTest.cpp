/*
 * Checks that structs read by position list their fields in the order of the table's columns, and
 * that the check itself reports a struct with a wrong order.
 */
#include "tests/support/ground/ColumnOrder.h"

#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/data/tables/quests/MailContentsData.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "ground/data/texts/ProhibitedWord.h"

#include <gtest/gtest-spi.h>

namespace {

TEST(ColumnOrderTest, TablesOfTextsAndConstants) {
    ExpectColumnOrder<BasisData>();
    // The pairs join names that differ between the table and the struct.
    ExpectColumnOrder<LanguagePartData>("LanguageData", {{"value", "language"}});
    ExpectColumnOrder<LanguagePartData>("ScenarioData", {{"value", "language"}});
    ExpectColumnOrder<MailContentsData>();
    ExpectColumnOrder<ProhibitedWord>("ProhibitedWord", {{"ID", "id"}, {"Text", "word"},
                                                         {"CheckName", "check_name"}, {"NamePartial", "name_partial"},
                                                         {"CheckChat", "check_chat"}, {"ChatPartial", "chat_partial"}});
}

struct Swapped {
    int id, lid;
    ALL_COLUMNS(id, lid)
};
// Skipped columns keep their places, so the flag is read from the third column.
struct SwappedFlag {
    bool check_chat;
    ALL_COLUMNS(SkippedColumn(), SkippedColumn(), check_chat)
};

TEST(ColumnOrderTest, SwappedFieldsAreDetected) {
    // The macro passes only if exactly one failure is reported and its message contains this text.
    EXPECT_NONFATAL_FAILURE(ExpectColumnOrder<Swapped>("MailContentsData"), "MailContentsData.lid");
    EXPECT_NONFATAL_FAILURE(ExpectColumnOrder<SwappedFlag>("ProhibitedWord"), "ProhibitedWord.check_chat");
}

} // namespace
