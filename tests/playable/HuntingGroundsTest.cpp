#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "tests/support/FieldTest.h"

namespace {

/// Where the game sends a hero to gain levels, he can be left to hunt by himself.
struct Ground {
    int map;
    int16_t level;
};
class HuntingGroundsTest : public FieldTest, public testing::WithParamInterface<Ground> {};

TEST_P(HuntingGroundsTest, AutoPlaySurvivesThere) {
    constexpr uint8_t wizard = 3; // who bears least
    constexpr int smithsStaff = 1063, vest = 2002;
    const auto [map, level] = GetParam();
    Join({.job = wizard, .level = level, .map = map,
          .items = {{smithsStaff, 1, ITEM_POS::WEAPON}, {vest, 1, ITEM_POS::ARMOR}},
          .more = [](::User&, OwnedCharacter& made) { made.potions = 30; }});
    const MAPDATA& here = *MapDataManager::Instance()->GetMAPDataByMapIndex(map);
    EXPECT_TRUE(here.RecommendLevelMin <= level && level <= here.RecommendLevelMax);
    Wait(4);
    Tap("AUTO");
    for (int seconds = 0; seconds < 90; seconds++) {
        Wait(1);
        ASSERT_FALSE(Sees("You have fallen")) << "after " << seconds << " s, at level " << Own().Level();
    }
    EXPECT_GT(Own().Level(), level);
}
INSTANTIATE_TEST_SUITE_P(, HuntingGroundsTest,
                         testing::Values(Ground{102, 3}, Ground{103, 10}, Ground{108, 14}, Ground{109, 26}));

} // namespace
