// The way into the game on the next day.
#include "game/hud/BattleFieldUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "tests/support/DownloadingTest.h"

namespace {

class SecondDayTest : public DownloadingTest {};

TEST_F(SecondDayTest, TheAppKnowsItsPlayer) {
    ASSERT_NO_FATAL_FAILURE(SignInAndDownload());
    MakeRowan();
    Tap("Start");
    Wait(20);
    Picture("week-first-evening");
    std::cout << testing::PrintToString(Shown()) << std::endl;

    Sleep(12);
    Open();
    Wait(2);
    Picture("week-title");
    std::cout << testing::PrintToString(Shown()) << std::endl;
    Tap("startBtn");
    ASSERT_TRUE(UntilConnecting());
    std::cout << Next() << std::endl;
    Picture("week-lobby");
    if (CanTap("OK")) Tap("OK"), std::cout << Next() << std::endl;
    WaitFor("Rowan");
    std::cout << testing::PrintToString(Shown()) << std::endl;
    Tap("Start");
    for (int i = 0; i < 10; i++) {
        Wait(4);
        Picture("week-morning-" + std::to_string(i));
        std::cout << testing::PrintToString(Shown()) << std::endl;
        if (OrvaneUIManager::Instance()->IsActiveUIItem()) Back();
    }
}

} // namespace
