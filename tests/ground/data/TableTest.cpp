#include "ground/data/db/OrvaneDataMono.h"

#include "engine/Engine.h"
#include "engine/Errors.h"

#include <gmock/gmock.h>

namespace {

struct Line {
    int id;
    int npc;
    std::string name;
    COLUMNS(id, npc, name)
    int64_t Place() const { return npc * 100 + id; }
};

std::string Names(const auto& rows) {
    std::string names;
    for (const Line& line : rows) names += line.name;
    return names;
}

class TableTest : public testing::Test {
protected:
    Engine engine;
    std::shared_ptr<SQLDataBase> db = std::make_shared<SQLDataBase>(SQLDataBaseType::MEMORY, "");
    void SetUp() override {
        db->ExecQuery("CREATE TABLE Line(id, npc, name);"
                      "INSERT INTO Line VALUES(5, 2, 'a'), (1, 1, 'b'), (9, 2, 'c'), (3, 2, 'd')");
    }
};

TEST_F(TableTest, RowsAreFoundByKeyAndByGroupInTableOrder) {
    Table<&Line::id> lines;
    Index<&Line::npc> byNpc;
    Index<&Line::name> byName;
    Index<&Line::Place> byPlace;
    EXPECT_FALSE(lines.Find(1));
    EXPECT_TRUE(lines.Rows().empty());
    lines.Read(db);
    byNpc.Build(lines.Rows());
    byName.Build(lines.Rows());
    byPlace.Build(lines.Rows());
    EXPECT_EQ(lines.Find(9)->name, "c");
    EXPECT_FALSE(lines.Find(2));
    EXPECT_EQ(Names(byNpc.All(2)), "acd");
    EXPECT_EQ(Names(byNpc.All(3)), "");
    const auto group = byNpc.All(2);
    EXPECT_EQ(std::ranges::max_element(group, {}, &Line::id)->name, "c");
    EXPECT_EQ(byName.Find("d"), lines.Find(3));
    EXPECT_EQ(byPlace.Find(209), lines.Find(9));
}

TEST_F(TableTest, RulesForDuplicateKeys) {
    db->ExecQuery("INSERT INTO Line VALUES(5, 0, 'e')");
    Table<&Line::id, Duplicates::FirstWins> first;
    Table<&Line::id, Duplicates::LastWins> last;
    Table<&Line::id> strict;
    first.Read(db);
    last.Read(db);
    EXPECT_EQ(first.Find(5)->name, "a");
    EXPECT_EQ(last.Find(5)->name, "e");
    EXPECT_THAT([&] { strict.Read(db); }, testing::ThrowsMessage<KeyError>("Line has two rows with the key 5"));
}

TEST_F(TableTest, OldRowsStayValidAfterReadingAgain) {
    Table<&Line::id> lines;
    lines.Read(db);
    const Line* old = lines.Find(5);
    db->ExecQuery("UPDATE Line SET name = 'new'");
    lines.Read(db);
    EXPECT_EQ(lines.Find(5)->name, "new");
    EXPECT_EQ(old->name, "a");
}

} // namespace
