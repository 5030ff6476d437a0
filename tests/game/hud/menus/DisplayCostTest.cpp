#include "tests/support/DisplayCost.h"

TEST_F(DisplayCost, IdleHudNeedsFewDrawCallsAndNoTextRebuilds) {
    EXPECT_EQ(TextsRebuiltIn(5), 0);
    EXPECT_THAT(AddedDrawCalls(), testing::AllOf(testing::Gt(0), testing::Le(MostDrawCalls)));
}
