#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "sample/files/SampleTables.h"
#include "tests/support/ground/SampleWorld.h"

using OwnQueryTest = SampleWorld;

TEST_F(OwnQueryTest, RecordsOwnQueryAppliesToEveryRead) {
    const SQLDataBase db(SQLDataBaseType::MEMORY, "own");
    SampleData::AddTables(db, "EN", "MapInfoData");
    db.ExecQuery("UPDATE MapInfoData SET width = 0 WHERE Map != 101");
    EXPECT_EQ(db.ReadSQLData<MapInfoData>().size(), 1u);
    EXPECT_FALSE(SampleDataBase()->ReadSQLData<ItemData_DB>().empty());
}

TEST_F(OwnQueryTest, FractionCountsAsTrueButNotAsAnInteger) {
    bool flag = false;
    EXPECT_TRUE(SampleDataBase()->SelectOne("SELECT 0.4", flag) && flag);
    EXPECT_THROW(SampleDataBase()->SelectList<int>("SELECT 0.4"), TypeError);
}
