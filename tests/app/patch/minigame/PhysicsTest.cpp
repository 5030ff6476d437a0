#include "app/patch/minigame/physics/Climber.h"
#include "app/patch/minigame/physics/MapGeometryUtils.h"
#include "game/npc/talk/TalkStringParser.h"
#include "ground/data/grid/TileAttributes.h"

#include <gmock/gmock.h>

namespace {

using namespace MapPhsysics;

TEST(MinigamePhysics, HeldButtonDoubleJumpsThroughALedgeAndWallsStopTheWalk) {
    PhysSystem world;
    world.SetAABBs({Line{Line::LineType::Land, {{0, 0}, {9, 0}}}.GenAABB(),
                    Line{Line::LineType::Land, {{0, 3}, {4, 3}}}.GenAABB(),
                    Line{Line::LineType::RightWall, {{4, 9}, {4, 0}}}.GenAABB()});
    Climber climber;
    climber.position = {1, 0.1f};
    const auto play = [&](Climber::Input input, int frames) {
        while (frames--) climber.Advance(world, input, 1 / 60.f);
    };
    play({}, 30);
    play({.jumpPressed = true}, 60);
    play({}, 60);
    EXPECT_NEAR(climber.position.y, 3, 0.001);
    play({.horizontal = 1}, 120);
    EXPECT_EQ(climber.state, Climber::State::Walking);
    EXPECT_NEAR(climber.position.x, 4, 0.001);
}

TEST(MinigamePhysics, GroundIsOneContinuousLineEvenOnSteepSlopes) {
    using enum TILEATR;
    const std::pair<MapGeometryUtils::Grid, std::vector<Vector2>> cases[] = {
        {{{HighLand}, {NormalDescend}, {LowLand}}, {{0, 0}, {1, 0}, {2, -1}, {3, -1}}},
        {{{DeepAscendUp, DeepAscendDown}, {HighLand, None}}, {{0, -2}, {1, 0}, {2, 0}}},
    };
    for (auto [grid, vertices] : cases) {
        const auto lines = MapGeometryUtils::GetGeometryData(grid, 1, 1);
        ASSERT_EQ(lines.size(), 5u); // including the four borders
        EXPECT_EQ(lines[0].vertices, vertices);
    }
}

TEST(TalkMarkup, TagsArentShownAndColourCodesAreTypedWhole) {
    TalkStringParser parser;
    parser.Parse("a<fadeFX=1.5,t=12>[ff0000ff]é[/c]", "<init=3,x,5><exit=2,t=0.5>");
    EXPECT_THAT(parser.GetSpanningText(), testing::ElementsAre("a", "a[ff0000ff]é"));
    ASSERT_EQ(parser.GetTalkTags().size(), 1u);
    EXPECT_EQ(parser.GetTalkTags()[0].value, 1.5f);
    EXPECT_EQ(parser.GetTalkTags()[0].filter, 1);
    EXPECT_THAT(parser.InitialTalkerIDList, testing::ElementsAre(3, 5));
    EXPECT_EQ(parser.ExitAnimationInterval, 0.5f);
    parser.Parse("a<shake=1", "");
    EXPECT_EQ(parser.GetTalkText(), "");
}

} // namespace
