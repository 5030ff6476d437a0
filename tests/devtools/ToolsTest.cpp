#include "tests/devtools/ToolTest.h"

namespace {

// Each new tool needs a test. The fixtures start the tool and take its picture.
TEST(ToolsTest, EachToolHasATestWithItsName) {
    std::set<std::string> tests;
    const auto& all = *testing::UnitTest::GetInstance();
    for (int i = 0; i < all.total_test_suite_count(); i++) {
        const testing::TestSuite& suite = *all.GetTestSuite(i);
        for (int k = 0; k < suite.total_test_count(); k++)
            tests.insert(std::string(suite.name()) + "." + suite.GetTestInfo(k)->name());
    }
    for (const Tool& each : Tools())
        EXPECT_TRUE(tests.contains((each.place == Tool::Stage ? "StageTool." : "FieldTool.") + std::string(each.name)))
            << "there is no test for the tool " << each.name;
}

} // namespace
