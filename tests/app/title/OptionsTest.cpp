#include "engine/Clock.h"
#include "engine/device/Permissions.h"
#include "engine/device/Preferences.h"
#include "engine/draw/ShaderDetail.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/core/util/MDNManager.h"
#include "tests/support/ground/SampleWorld.h"
#include "user/services/AndroidUtility.h"

namespace {

class OptionsTest : public SampleWorld {
protected:
    OptionsTest() : SampleWorld({.edition = ProjectType::Halden_Japan, .installed = false}) {}
};

TEST_F(OptionsTest, SavingEarlyKeepsStoredOptions) {
    using namespace UserGameSettings;
    Preferences::SetInt("UserSettings_bgmVolume", 130);
    Preferences::SetInt("UserSettings_sound", 2);
    Preferences::SetInt("UserSettings_showOutlineEffect", 0);
    Preferences::SetInt("UserSettings_AutoSkillUsable1", 0);
    Preferences::SetText("PackageAD_Link", "spring");
    SaveSettings();
    EXPECT_EQ(Preferences::GetInt("UserSettings_bgmVolume"), 130);
    EXPECT_EQ(Preferences::GetInt("UserSettings_sfxVolume"), 50);
    EXPECT_FALSE(Preferences::Has("UserSettings_AutoSkillUsable3"));
    EXPECT_FALSE(Sound());
    EXPECT_FALSE(FloatingJoystick()); // the default of this edition
    EXPECT_EQ(AutoSkillUsable(), (std::array{true, false, true, true}));
    EXPECT_EQ(PackageADLink(), "spring");
    EXPECT_EQ(*ShaderDetail::Maximum, ShaderDetail::Plain);
}

TEST_F(OptionsTest, OnlyRealChangesAreReported) {
    using namespace UserGameSettings;
    int changes = 0;
    OnChangeEffectQualitySetting().Add(nullptr, [&] { changes++; });
    for (const int quality : {1, 2, 2}) SetEffectQualitySetting(quality);
    SetVFXQualitySetting(0);
    EXPECT_EQ(changes, 1);
}

TEST_F(OptionsTest, VibrationIsOffAtNightWithoutChangingTheOption) {
    using namespace UserGameSettings;
    SetAllowNightVibration(false);
    Clock::Hold(Clock::HeldDate - (3 * 60 + 1) * 60'000, 0); // 8:59
    EXPECT_FALSE(UseVibration());
    SaveSettings();
    EXPECT_EQ(Preferences::GetInt("UserSettings_useVibration"), 1);
    Clock::Advance(60);
    EXPECT_TRUE(UseVibration());
}

TEST_F(OptionsTest, PermanentlyDeniedPermissionIsntRequestedAgain) {
    using enum Permissions::Answer;
    int asked = 0;
    *Permissions::asker = [&](auto&) {
        asked++;
        return Granted;
    };
    for (const auto state : {Denied, Granted, ShouldAsk}) {
        *Permissions::checker = [state](auto&) { return state; };
        EXPECT_EQ(AndroidUtility::RequestWriteExternalStoragePermission(), state != Denied);
        EXPECT_EQ(asked, state == ShouldAsk);
    }
}

TEST(DeviceTexts, SizesUseTheLargestWholeUnit) {
    EXPECT_EQ(MDNManager::memoryFormatter(MDNManager::GB), "1.00 GB");
    EXPECT_EQ(MDNManager::memoryFormatter(5 * MDNManager::MB), "5.00 MB");
    EXPECT_EQ(MDNManager::memoryFormatter(1048575), "1048575.00 bytes");
}

} // namespace
