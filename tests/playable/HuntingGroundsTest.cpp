#include "game/character/player/health/PlayerHealth.h"
#include "ground/data/tables/jobs/CharStatusData.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "sample/files/SampleTables.h"
#include "tests/support/FieldTest.h"

#include <ranges>

namespace {

/// A hunting ground, a level that the game recommends for it, and the usual equipment for that level. A hero with these
/// can hunt there with auto play and never comes close to dying.
struct Ground {
    int map;
    int16_t level;
    int staff;
    size_t pets;     // how many pets the hero has, up to 3
    int16_t petsExp; // the experience of each pet
};
class HuntingGroundsTest : public FieldTest, public testing::WithParamInterface<Ground> {
protected:
    static constexpr uint8_t Wizard = 3; // the weakest job

    static int ExpOfLevel(int level) {
        return SampleTable<&CharStatusData::Key>().Find(CharStatusData::KeyOf(JobBaseType{Wizard}, level))->exppoint;
    }
};

TEST_P(HuntingGroundsTest, AutoPlaySurvivesThere) {
    constexpr int vest = 2002, pip = 9001, dewdrop = 9003, cinder = 9011;
    const Ground ground = GetParam();
    Join({.job = Wizard,
          .level = ground.level,
          .map = ground.map,
          .items = {{ground.staff, 1, ITEM_POS::WEAPON}, {vest, 1, ITEM_POS::ARMOR}},
          .more = [ground](::User& user, OwnedCharacter& made) {
              made.potions = 30;
              uint8_t place = 0;
              for (const int id : std::vector{pip, dewdrop, cinder} | std::views::take(ground.pets)) {
                  OwnedPet& pet = Belongings::Of(user).GivePet(user.world, id);
                  pet.cid = made.cid;
                  pet.position = ++place;
                  pet.exp = ground.petsExp;
              }
          }});
    const MAPDATA& here = *MapDataManager::Instance()->GetMAPDataByMapIndex(ground.map);
    EXPECT_TRUE(here.RecommendLevelMin <= ground.level && ground.level <= here.RecommendLevelMax);
    const int before = Own().EXP();
    Wait(4);
    Tap("AUTO");
    for (int seconds = 0; seconds < 90; seconds++) {
        Wait(1);
        ASSERT_GT(Me().playerHealth->HpPercent(), 0.25f) << "after " << seconds << " s, at level " << Own().Level();
    }
    EXPECT_GT(Own().EXP() - before, (ExpOfLevel(ground.level + 1) - ExpOfLevel(ground.level)) / 2);
}
INSTANTIATE_TEST_SUITE_P(, HuntingGroundsTest,
                         testing::Values(Ground{102, 3, 1003, 3, 40}, Ground{103, 10, 1063, 3, 240},
                                         Ground{108, 15, 1063, 1, 0}, Ground{109, 26, 1613, 3, 1800}));

} // namespace
