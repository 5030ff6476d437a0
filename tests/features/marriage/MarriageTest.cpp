#include "engine/Clock.h"
#include "features/marriage/service/WeddingManager.h"
#include "sample/server/marriage/Marriages.h"
#include "tests/support/FieldTest.h"

namespace {

class MarriageTest : public FieldTest {
protected:
    void EngageWith(const FieldBot& partner) {
        OnServer([&](::User& user) {
            Marriages::In(user.world).Engage(user.world, PlayedBy(user).cid, partner.cid, 2101);
            Marriages::TellOfChange(user.world, *Marriages::In(user.world).Of(partner.cid));
        });
        Wait(1);
    }
};

TEST_F(MarriageTest, EngagementFollowsTheServerUntilThePartnerEndsIt) {
    Join({.level = 40});
    FieldBot isa(server, {.name = "Isa", .gender = 2, .level = 40});
    EXPECT_TRUE(CurrentUserMarryInfo::CheckMarryable(Own()));
    EngageWith(isa);
    EXPECT_FALSE(CurrentUserMarryInfo::CheckMarryable(Own()));
    const auto& own = Own().CurrentUserMarryInfo;
    EXPECT_EQ(own.ToUserName, "Isa");
    ASSERT_TRUE(own.MarryRing.Item);
    EXPECT_FALSE(own.IsMarried);

    OnServer([&](::User& user) {
        auto& all = Marriages::In(user.world);
        all.End(user.world, *all.Of(isa.cid), isa.cid);
    });
    Wait(1);
    Tap("OK"); // the message about the end of the engagement
    EXPECT_TRUE(CurrentUserMarryInfo::CheckMarryable(Own()));
    EXPECT_FALSE(own.MarryRing.Item);
}

TEST_F(MarriageTest, EngagementExpiresWithoutAWedding) {
    server.Do([](World& world) {
        Marriages::In(world).Engage(world, 901, 902, 2101);
        Marriages::In(world).Engage(world, 903, 904, 2101).isMarried = true;
    });
    server.AdvanceTo(Clock::UtcMilliseconds() + 15LL * 24 * 3'600'000);
    server.Do([](World& world) {
        EXPECT_FALSE(Marriages::In(world).Of(902));
        EXPECT_TRUE(Marriages::In(world).untold.contains(901));
        EXPECT_TRUE(Marriages::In(world).Of(904));
    });
}

} // namespace
