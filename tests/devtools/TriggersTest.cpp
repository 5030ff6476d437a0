#include "devtools/triggers/IconNumFinder.h"
#include "engine/sprites/Kit2dSprite.h"
#include "tests/devtools/ToolTest.h"

namespace {

TEST_F(StageTool, icons) {
    Tap("IconFinding");
    Type("iconName/Input", "coin|lock");
    Tap("IconFinding");
    const auto icons = tool->Find("Setting");
    ASSERT_EQ(icons->ChildCount(), 2); // the earlier ones were removed
    EXPECT_EQ(icons->Child(1)->name, "ICON2");
    EXPECT_EQ(icons->Child(1)->LocalPosition(), (Vector3{0, -10, 0}));
    const auto coin = icons->Child(0)->Get<Kit2dSprite>(), lock = icons->Child(1)->Get<Kit2dSprite>();
    EXPECT_EQ(The<IconNumFinder>().iconNameSave, Format("{0}\n{1}\n", coin->SpriteId(), lock->SpriteId()));
}

} // namespace
