#include "game/events/FreeDrawTimers.h"

#include "tests/support/ground/SampleWorld.h"

namespace {

using FreeDrawTimersTest = SampleWorld;

TEST_F(FreeDrawTimersTest, FreeDrawsBecomeReadyByTheDevicesClock) {
    const auto draws = FreeDrawTimers::Instance();
    draws->SetFreePetTime(1500);
    draws->SetFreeItemTime(90'061'000);
    draws->SetFreeNormalPetLeftTime(3'725'000);
    draws->FreeNormalPetCnt = 1;
    EXPECT_EQ(draws->FreePetTime(), 2);
    EXPECT_EQ(draws->GetItemLeftTime(), "25:01:01");
    EXPECT_EQ(draws->GetNormalPetLeftTime(), "02:05");
    EXPECT_FALSE(draws->IsPetGachaActive() || draws->IsNormalPetGachaAvail());
    Frame(1.4);
    EXPECT_FALSE(draws->IsPetGachaActive()) << "the server would refuse a free draw";
    Frame(0.1);
    EXPECT_TRUE(draws->IsPetGachaActive());
    Frame(3730);
    EXPECT_TRUE(draws->IsNormalPetGachaAvail());
    draws->ResetNormalPet();
    EXPECT_EQ(draws->FreeNormalPetCnt, 3);
}

} // namespace
