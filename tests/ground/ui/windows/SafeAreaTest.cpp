/*
 * Checks that the Android safe area is the whole screen until the insets listener is installed.
 */
#include "ground/ui/framework/manager/SafeArea.h"

#include "engine/draw/Screen.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "tests/support/ground/SampleWorld.h"

using SafeAreaTest = SampleWorld;

TEST_F(SafeAreaTest, PhoneInsetsAreUsedOnceAListenerIsInstalled) {
    Screen::Resize(1000, 500);
    ScreenWrapper::Init();
    const Rect whole{0, 0, 1000, 500};
    EXPECT_EQ(iOSSafeAreaImpl().GetSafeArea(), whole);
    WindowInsetsListener::SetInsets({100, 10, 0, 31}, 2000, 1000); // the display has twice the resolution
    EXPECT_EQ(AndroidSafeAreaImpl().GetSafeArea(), whole);
    AndroidSafeArea::m_insetsListenerInstalled() = true;
    // Halved, the insets are 50, 5, 0 and 15.5. The bottom one rounds to y = 16, and the height
    // 500 - 5 - 15.5 = 479.5 to 480.
    EXPECT_EQ(AndroidSafeAreaImpl().GetSafeArea(), (Rect{50, 16, 950, 480}));
}
