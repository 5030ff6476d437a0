#include "tests/features/marriage/WeddingTest.h"

namespace {

using CeremonyTest = WeddingTest;

TEST_F(CeremonyTest, TheGroomMarriesFromTheInvitationToTheLastFirework) {
    JoinAs(RoleType::Groom);
    WeddingManager::Instance()->RequestOpenWeddinHall();
    Wait(1);
    Tap("OK");
    UntilInHall();
    ASSERT_TRUE(Hall() && Hall()->Procedure());
    Wait(1);
    Picture("wedding-hall");
}

} // namespace
