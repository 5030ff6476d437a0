// To repeat a run: MONKEY_SEED=7 MONKEY_DEEDS=2000 MONKEY_LOG=1 ./test monkey 'Monkey*Veteran*'
#include "ground/core/edition/ProjectType.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "tests/playable/monkey/Monkey.h"

namespace {

class MonkeyTest : public Monkey {
protected:
    explicit MonkeyTest(std::optional<ProjectType> edition = {}) : Monkey(Setting("MONKEY_SEED", 1), edition) {}
    static int Deeds(int otherwise) { return Setting("MONKEY_DEEDS", otherwise); }
};

TEST_F(MonkeyTest, VeteranTriesEverything) { Roam(Deeds(400)); }

TEST_F(MonkeyTest, KeepsPossessionsOverSeveralDays) { RoamForDays(4, Deeds(60)); }

TEST_F(MonkeyTest, AnUprightScreen) {
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Roam(Deeds(1));
}

TEST_F(MonkeyTest, GarbledReplies) {
    GarbleReplies(3);
    Roam(Deeds(1));
}

TEST_F(MonkeyTest, GarbledPushes) { HearGarbledPushes(); }

/// Editions with a guest sign-in.
class MonkeyInEdition : public MonkeyTest, public testing::WithParamInterface<int> {
protected:
    MonkeyInEdition() : MonkeyTest(static_cast<ProjectType>(GetParam())) {}
};
TEST_P(MonkeyInEdition, GoesEverywhere) { Roam(Deeds(1)); }
INSTANTIATE_TEST_SUITE_P(All, MonkeyInEdition, testing::Values(1, 2, 7, 8, 9, 12));

struct Outing : Monkey {
    Outing() : Monkey(5) {}
    void TestBody() override { Roam(100, 10); }
    using Monkey::Trail;
};

TEST(MonkeySeedTest, SameSeedGivesTheSameRun) {
    const auto trail = [] {
        const auto outing = std::make_unique<Outing>();
        outing->TestBody();
        return outing->Trail();
    };
    EXPECT_EQ(trail(), trail());
}

} // namespace
