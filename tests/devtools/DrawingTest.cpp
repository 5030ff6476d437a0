/*
 * Operates the tools for text, debug lines and a timeline through their buttons and compares the
 * results with numbers worked out here. The last steps of a test also decide what its closing
 * picture shows, so they leave something visible on the stage.
 */
#include "devtools/bench/Overlay.h"
#include "devtools/drawing/CTCanvas.h"
#include "devtools/drawing/TestText.h"
#include "devtools/drawing/TransformDebugUtil.h"
#include "engine/draw/Font.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "tests/devtools/ToolTest.h"

namespace {

TEST_F(StageTool, text) {
    EXPECT_FALSE(Sees("lineHeight")); // the fields of the text component are folded
    auto& test = The<TestText>();
    Tap("WrapText");
    const auto widthOf = [&](const std::string& line) {
        int width = 0;
        for (const char each : line) width += CustomUtils::GetGlyphWidth(*test.dynamicFont, char32_t(each), 32);
        return static_cast<float>(width) * 0.5f / 40;
    };
    EXPECT_NEAR(test.restrictedArea.x, std::max(widthOf("Meadow Herb"), widthOf("and River Clay")), 0.001);
    EXPECT_NEAR(test.restrictedArea.y, 1, 0.001); // two lines

    const auto parent = SceneObject::Create("twice as large");
    parent->SetLocalScale({2, 2, 2});
    tool->SetParent(parent, false);
    Tap("forceScale");
    // Half the size under a parent of twice the size gives a scale of 1 in the world.
    EXPECT_EQ(tool->LocalScale(), (Vector3{0.5f, 0.5f, 0.5f}));
    Tap("Toggle");
    Wait(0.1);
    EXPECT_TRUE(Sees("lineHeight"));
}

TEST_F(StageTool, camera) {
    const auto lines = [this] {
        Wait(0.1);
        return Overlay::Instance()->LineCount();
    };
    const size_t before = lines();
    // Each call of lines waits 0.1 seconds first. The rectangle lasts 0.15 seconds, so its four
    // sides are there at the first count and gone at the second.
    CustomUtils::DrawRect({0, 0, 2, 1}, {1, 0, 0}, 0.15f);
    EXPECT_EQ(lines(), before + 4);
    EXPECT_EQ(lines(), before);
    EXPECT_EQ(lines(), 0u);
    Tap("debug");
    EXPECT_EQ(lines(), 4u); // no colour is set yet
    Type("debugColor/Input", "[1,0,0,1]");
}

TEST_F(StageTool, timeline) {
    Tap("Fill");
    ASSERT_EQ(tool->ChildCount(), 15); // including the two templates
    // Besides the two templates and the line there are 12 marks. The last has index 11 and stands
    // at about 46.9.
    EXPECT_NEAR(tool->Child(14)->LocalPosition().x, 32 * 11 / 7.5, 0.001);
    Tap("ClearMarks");
    Wait(0.1);
    EXPECT_EQ(tool->ChildCount(), 3); // the line is still there
    Tap("ClearLine");
    Wait(0.1);
    EXPECT_EQ(tool->ChildCount(), 2);
    Tap("Fill");
}

} // namespace
