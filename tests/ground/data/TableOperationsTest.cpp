#include "ground/data/db/SQLDataBase.h"
#include "tests/support/ground/LoggedErrors.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

struct Friend {
    int id;
    std::string name;
    uint8_t level = 1;
    float rate;
    int64_t seen;
    COLUMNS(id, name, level, rate, seen)
};

struct Numbered {
    int rowid;
    COLUMNS(rowid)
};

class TableOperationsTest : public testing::Test {
protected:
    SQLDataBase db{SQLDataBaseType::MEMORY, ""};
    void SetUp() override {
        ASSERT_TRUE(db.CreateIsExistDrop<Friend>("Friend", "id"));
        ASSERT_TRUE(db.Insert(Friend{1, "O'Neil", 5, 0.5f, 5000000000}));
        ASSERT_TRUE(db.Insert(Friend{2, "x'; DROP TABLE Friend; --", 6, 1, 0}));
        ASSERT_TRUE(db.Insert(Friend{3, "", 7, 2, -1}));
    }
    std::string NamesIn(const std::vector<Friend>& friends) {
        std::string names;
        for (const Friend& each : friends) names += std::to_string(each.id);
        return names;
    }
};

TEST_F(TableOperationsTest, WrittenRowsAreReadBack) {
    const auto friends = db.ReadDataList<Friend>();
    ASSERT_EQ(friends.size(), 3u);
    EXPECT_EQ(friends[0].name, "O'Neil");
    EXPECT_EQ(friends[0].rate, 0.5f);
    EXPECT_EQ(friends[0].seen, 5000000000);
    EXPECT_EQ(friends[1].name, "x'; DROP TABLE Friend; --");
    EXPECT_THAT(db.GetColumnNamesTable("Friend"), ElementsAre("id", "name", "level", "rate", "seen"));
    EXPECT_THAT(db.GetDBTables(), ElementsAre("Friend"));
    EXPECT_TRUE(db.Exist<Friend>());
    EXPECT_FALSE(db.Exist("Foe"));
    EXPECT_EQ(db.LastInsertRowid(), 3);
}

TEST_F(TableOperationsTest, ConditionsAreBoundParameters) {
    EXPECT_EQ(NamesIn(db.ReadDataList<Friend>("Friend", {"name"}, {"x'; DROP TABLE Friend; --"})), "2");
    EXPECT_EQ(NamesIn(db.ReadDataRangeList<Friend>("Friend", "level", {5, 7, 9})), "13");
    EXPECT_TRUE(db.Update(Friend{1, "New", 9, 0, 0}, {"id"}, {1}));
    EXPECT_EQ(NamesIn(db.ReadDataList<Friend>("Friend", {"level", "name"}, {9, "New"})), "1");
    EXPECT_TRUE(db.Delete<Friend>({"name"}, {"x'; DROP TABLE Friend; --"}));
    EXPECT_EQ(db.Count("Friend"), 2);
    EXPECT_TRUE(db.DeleteAll<Friend>());
    EXPECT_EQ(db.Count("Friend"), 0);
}

TEST_F(TableOperationsTest, NamesAreQuoted) {
    const std::string table = "a`b'; DROP TABLE Friend; --", column = "order by";
    ASSERT_TRUE(db.Create(table, {{column, SQLHelper::ColumnType::Integer}}));
    EXPECT_TRUE(db.Insert(table, {column, "none"}, {4, 5}, {"none"}));
    EXPECT_TRUE(db.Update(table, {"id", column}, {0, 6}, {"id"}, {column}, {4}));
    EXPECT_EQ(db.Select(table, {column}, {6}).value().Rows.size(), 1u);
    EXPECT_EQ(db.SelectRange(table, column, {4, 5}).value().Rows.size(), 0u);
    EXPECT_TRUE(db.Drop(table));
    EXPECT_THAT(db.GetDBTables(), ElementsAre("Friend"));
}

TEST_F(TableOperationsTest, RowIdIsReadIntoTheFieldNamedRowid) {
    EXPECT_EQ(db.ReadDataListWithRowID<Numbered>("Friend").at(2).rowid, 3);
}

TEST_F(TableOperationsTest, FailureReturnsFalseAndChangesNothing) {
    ExpectError("Error!! SQLDataBase");
    EXPECT_FALSE(db.Insert(Friend{1, "twice"}));
    EXPECT_FALSE(db.Insert("Foe", {"id"}, {1}));
    EXPECT_FALSE(db.Update("Friend", {"id"}, {2}, {"nobody"}, {1}));
    EXPECT_FALSE(db.Delete("Friend", {}, {}));
    EXPECT_FALSE(db.Update(Friend{}, {}, {}));
    EXPECT_FALSE(db.Update("Friend", {"name", "level"}, {"x"}, {"id"}, {1})); // one value is missing
    EXPECT_FALSE(db.Delete("Friend", {"id"}, {}));
    EXPECT_FALSE(db.Select("Foe"));
    EXPECT_EQ(db.Count("Friend"), 3);
    EXPECT_EQ(db.Count("Foe"), 0);
}

TEST_F(TableOperationsTest, OneRowOrValue) {
    Friend found;
    EXPECT_TRUE(db.SelectOne("SELECT id, name FROM Friend WHERE id = ?", found, SQLDataBase::Values{1}));
    EXPECT_EQ(found.name, "O'Neil");
    EXPECT_EQ(found.level, 1); // no such column, so the record keeps its default
    EXPECT_FALSE(db.SelectOne("SELECT * FROM Friend WHERE id = 9", found));
    EXPECT_EQ(found.name, "");
    EXPECT_THROW(db.SelectOne("SELECT * FROM Friend", found), SqliteException);
    EXPECT_THAT(db.SelectList<int>("SELECT level FROM Friend"), ElementsAre(5, 6, 7));
    uint8_t small = 0;
    EXPECT_ANY_THROW(db.SelectOne("SELECT 300", small));
}

} // namespace
