#include "ground/core/config/CustomConfig.h"
#include "ground/data/bundles/BundledConfig.h"

#include "app/settings/powersaving/PowerSavingManager.h"
#include "engine/Engine.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "game/character/player/movement/PlayerMovementSetting.h"
#include "game/menu/BFMenuUIData.h"
#include "game/world/MapSetting.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/ContentsOpenSetting.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/config/FeatureOptions.h"
#include "sample/files/SampleBundles.h"
#include "tests/support/ground/LoggedErrors.h"
#include "user/chat/MegaphoneSetting.h"
#include "user/services/AdSdkSettingConfig.h"
#include "user/services/TrackerSetting.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

class CustomConfigTest : public testing::Test {
protected:
    CustomConfigTest() {
        std::filesystem::remove_all(folder);
        AppFolders::Set(folder);
    }
    ~CustomConfigTest() override { std::filesystem::remove_all(folder); }
    void Write(const std::string& name, const std::string& text) {
        std::filesystem::create_directories(std::filesystem::path(folder + "/" + name).parent_path());
        ASSERT_TRUE(WriteFile(folder + "/" + name + ".json", text));
        SampleBundles::MountFolder("Public/CUSTOM_CONFIG", folder + "/Public/CUSTOM_CONFIG");
    }
    const std::string folder = testing::TempDir() + "config";
    Engine engine;
};

TEST_F(CustomConfigTest, ThePackedSettingsAreLoadedOnce) {
    ExpectError("no TrackerSetting");
    AllowError(" DefaultConfig/");
    Write("DefaultConfig/DefaultConfigSetting", R"({"useVoice": "CV", "introUISetting": {"lowFXQualityMemory": 5}})");
    Write("DefaultConfig/BFMenuUIData", "{}");
    Write("Public/CUSTOM_CONFIG/BFMenuUIData", "{}");
    EXPECT_FALSE(CustomConfig::DefaultConfigSetting());
    CustomConfig::LoadDefault();
    ASSERT_TRUE(CustomConfig::DefaultConfigSetting());
    EXPECT_EQ(CustomConfig::DefaultConfigSetting()->UseVoice(), DefaultConfigSetting::UseVoiceState::CV);
    EXPECT_EQ(CustomConfig::DefaultConfigSetting()->IntroUiSetting().lowFXQualityMemory, 5);
    EXPECT_TRUE(CustomConfig::DefaultConfigSetting()->DefaultOutlineEffectShowValue());
    EXPECT_FALSE(CustomConfig::TrackerSetting()); // the tracker's file is missing

    const auto packed = CustomConfig::BFMenuUIData();
    CustomConfig::Init();
    const auto newer = CustomConfig::BFMenuUIData();
    EXPECT_NE(newer, packed);
    CustomConfig::LoadDefault();
    EXPECT_EQ(CustomConfig::BFMenuUIData(), newer);
}

TEST_F(CustomConfigTest, MissingSettingsHaveDefaults) {
    CustomConfig::Init();
    EXPECT_FALSE(CustomConfig::ContentsActivationSetting());
    EXPECT_EQ(CustomConfig::MegaphoneSettings()->BasicMegaphoneCoolTime(), 60);
    EXPECT_EQ(CustomConfig::PlayerMovementSetting()->Speed().ManualForwardSpeed, 3);
    EXPECT_TRUE(CustomConfig::MapSetting()->IsAutoMove(0));
    PowerSavingManager::Instance()->Init();
    EXPECT_FALSE(PowerSavingManager::Instance()->Setting->IsOpen());
}

TEST_F(CustomConfigTest, AdvertisingSettingsLoadOnlyIfEnabled) {
    Write("Public/CUSTOM_CONFIG/AdSdkSetting", "{}");
    Write("Public/CUSTOM_CONFIG/ContentsActivationSetting", "{}");
    CustomConfig::Init();
    EXPECT_FALSE(CustomConfig::AdSdkSettingConfig());
    EXPECT_TRUE(CustomConfig::ContentsActivationSetting()->OpenPetSet());
    EXPECT_FALSE(CustomConfig::ContentsActivationSetting()->OpenWedding());
}

TEST_F(CustomConfigTest, EnabledAdvertisingSettingsAreLoaded) {
    Write("Public/CUSTOM_CONFIG/AdSdkSetting", "{}");
    Write("Public/CUSTOM_CONFIG/ContentsActivationSetting", R"({"openAdMob": true})");
    CustomConfig::Init();
    EXPECT_TRUE(CustomConfig::AdSdkSettingConfig());
}

TEST_F(CustomConfigTest, HandlersRunOnEachLoadAndAFailureReachesTheCaller) {
    struct Listener : Component {
        int calls = 0;
        void Loaded() { calls++; }
        void Fail() { throw std::runtime_error("no"); }
    };
    const auto listener = SceneObject::Create("l")->Add<Listener>();
    CustomConfig::OnConfigLoadedActions().Add(listener.Get(), &Listener::Loaded);
    CustomConfig::OnConfigLoadedActions().Add(listener.Get(), &Listener::Loaded);
    CustomConfig::Init();
    EXPECT_EQ(listener->calls, 2);
    CustomConfig::OnConfigLoadedActions().Remove(listener.Get(), &Listener::Loaded);
    CustomConfig::Init();
    EXPECT_EQ(listener->calls, 3);
    CustomConfig::OnConfigLoadedActions().Add(listener.Get(), &Listener::Fail);
    CustomConfig::OnConfigLoadedActions().Add(listener.Get(), &Listener::Loaded);
    EXPECT_THROW(CustomConfig::Init(), std::runtime_error);
    EXPECT_EQ(listener->calls, 4);
}

TEST_F(CustomConfigTest, FirstOfTwoFeaturesWithTheSameNumberCounts) {
    ExpectError("no TrackerSetting");
    AllowError(" DefaultConfig/");
    Write("DefaultConfig/FeatureOptions", R"({"_features": [{"_number": 7, "_description": "a", "_isUsed": true},
                                                            {"_number": 7}, {"_number": 8}]})");
    CustomConfig::LoadDefault();
    const auto options = CustomConfig::FeatureOptions();
    EXPECT_TRUE(options->ContainFeature(7));
    EXPECT_FALSE(options->ContainFeature(8));
    EXPECT_FALSE(options->ContainFeature(9));
    EXPECT_EQ(options->ToString(), R"([{"_number":7,"_description":"a","_isUsed":true}, )"
                                   R"({"_number":7,"_description":"","_isUsed":false}, )"
                                   R"({"_number":8,"_description":"","_isUsed":false}])");
}

TEST_F(CustomConfigTest, EachFeatureUnlocksOnlyOnce) {
    Write("Public/CUSTOM_CONFIG/ContentsOpenSetting", R"({"setting": {"contentsInfo": {"contentsSettingList": [
        {"content": "Friend", "activationLevel": 10}, {"content": "Friend", "activationLevel": 20},
        {"content": "Guild", "activationLevel": 10}]}}})");
    CustomConfig::Init();
    const auto& setting = CustomConfig::ContentsOpenSetting()->setting;
    const auto ten = setting.GetContentsByLevel(10);
    ASSERT_EQ(ten.size(), 2u);
    EXPECT_EQ(ten[0].content, ContentsInfo::ContentsType::Friend);
    EXPECT_EQ(ten[1].content, ContentsInfo::ContentsType::Guild);
    EXPECT_TRUE(setting.GetContentsByLevel(20).empty());
}

} // namespace
