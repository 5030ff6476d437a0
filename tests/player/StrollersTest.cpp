#include "sample/server/field/Strollers.h"
#include "tests/FieldTest.h"

#include <set>

namespace {

using StrollersTest = FieldTest;

TEST_F(StrollersTest, TheyAreSeenWalkingAlongTheStreet) {
    Strollers strollers(server);
    Join();
    std::set<int> places;
    for (int tenth = 0; tenth < 100; tenth++) {
        strollers.Step(), Step(0.1);
        for (const int cid : CharacterManager::Instance()->GetPlayerKeyList()) {
            const auto each = Seen(cid);
            if (!each || each->IsPlayer()) continue;
            const Vector2 at = PixelOf(*each);
            ASSERT_NEAR(at.y, 800, 16);
            ASSERT_NEAR(at.x, 1030, 700);
            places.insert(static_cast<int>(at.x / 100));
        }
    }
    EXPECT_GT(places.size(), 4u);
}

} // namespace
