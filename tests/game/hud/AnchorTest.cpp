#include "game/hud/BattleFieldUI.h"
#include "game/hud/placement/MyUIAnchorPosBlender.h"
#include "tests/engine/sprites/SpriteStage.h"
#include "tests/support/ground/Player.h"

using AnchorTest = Playing<SampleWorld>;

TEST_F(AnchorTest, WidgetsReturnToTheirAnchorAfterAScreenChange) {
    UseScreen(1280, 720);
    const auto made = SpriteStage::Make(R"({"at": [0, 0, 4], "MovePosToAnchor": {"offset": [15, 0, 9]},
        "MyUIAnchorPosBlender": {"toAnchor": "BottomRight", "toOffset": [0, 30]}})");
    const auto blender = made->Get<MyUIAnchorPosBlender>();
    const auto expectPlaced = [&] {
        Wait(0.3);
        const Vector2 first = BattleFieldUI::Instance()->GetAnchorPos(RectPos::TopLeft);
        const Vector2 last = BattleFieldUI::Instance()->GetAnchorPos(RectPos::BottomRight);
        EXPECT_EQ(made->Position(), (Vector3{first.x + 2, first.y, 4}));
        EXPECT_EQ(blender->to, (Vector3{last.x, last.y + 4, 0}));
    };
    expectPlaced();
    made->SetPosition({50, 50, 4});
    blender->SetTo({});
    UseScreen(2340, 1080);
    expectPlaced();
}
