// The first page: sound, notices, language, and the way back to the heroes.
#include "app/patch/bundles/ExtraDownloadUI.h"
#include "app/settings/UserGameSettings.h"
#include "app/settings/powersaving/PowerSavingManager.h"
#include "app/settings/ui/SettingControls.h"
#include "app/settings/ui/SettingPopup.h"
#include "features/dungeon/party/GameScene_PlayDungeon.h"
#include "game/Window.h"
#include "game/hud/BattleFieldUI.h"
#include "game/presentation/SoundManager.h"
#include "game/presentation/sound/AudioChannel.h"
#include "game/quest/QuestCommands.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/edition/Project.h"
#include "ground/core/scenes/GameSceneManager.h"
#include "ground/data/tables/sound/SoundData.h"
#include "ground/data/texts/Language.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "ground/data/texts/TextReplacer.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/language/LanguageChangeUIView.h"

using namespace UserGameSettings;

static constexpr int LeaveText = 264137, LeaveYesText = 264136, ChangeLanguageText = 269438;

struct SettingPopup::Volume {
    const char* node;
    int (*get)();
    void (*set)(int);
    std::array<E_AUDIO_CHANNEL_TYPE, 2> channels;
    bool isVoice = false;
};

void SettingPopup::InitVolumes() {
    using enum E_AUDIO_CHANNEL_TYPE;
    static const Volume volumes[] = {
        {"m_backgroundVolume", BgmVolume, SetBgmVolume, {BGM_Map, BGM_SPECIAL}},
        {"m_effectVolume", SfxVolume, SetSfxVolume, {SE, UISE}},
        {"m_voiceVolume", Cv2DVolume, SetCv2DVolume, {CV_2D, CV_SCENARIO}, true},
        {"m_characterVolume", Cv3DVolume, SetCv3DVolume, {CV_3D, CV_3D}, true},
    };
    const bool hasVoices = CustomConfig::DefaultConfigSetting()->UseVoice() != DefaultConfigSetting::UseVoiceState::None;
    for (const Volume& row : volumes) {
        Node(row.node).SetActive(!row.isVoice || hasVoices);
        const auto change = [row](float value) {
            row.set(static_cast<int>(std::nearbyint(value * 100)));
            for (const auto channel : row.channels) SoundManager::Instance()->GetAudioChannel(channel)->SetVolume(value);
        };
        Part<SettingSlider>(row.node)->Init(static_cast<float>(row.get()) / 100, change, [](float) { SaveSettings(); });
    }
}

void SettingPopup::InitGameSetting() {
    InitVolumes();
    const auto power = PowerSavingManager::Instance();
    Node("m_isPowerSavingMode").SetActive(power->IsOpenFeature);
    SetUpSwitches({
        {"m_eventPushBtn", AllowEventPush, SetAllowEventPush, 262018},
        {"m_vibrationBtn", UseVibration, SetUseVibration, 262019},
        {"m_invenPushBtn", AllowInvenPush, SetAllowInvenPush},
        {"m_nightVibrationBtn", AllowNightVibration, SetAllowNightVibration, 262020},
        {"m_housingPushBtn", AllowHouseInvitation, SetAllowHouseInvitation},
        {"m_rootingPushBtn", AllowItemRootingPush, SetAllowItemRootingPush, 262510},
        {"m_tuto", TutoPlay, SetTutoPlay, 262535},
        {"m_isProcessQuestAuto", IsProcessQuestAuto, SetIsProcessQuestAuto},
        {"m_isPowerSavingMode", IsPowerSavingModeEnable, SetIsPowerSavingModeEnable, 264298,
         [](bool isOn) { PowerSavingManager::Instance()->SetEnabled(isOn); }},
    });
    const auto contents = CustomConfig::ContentsActivationSetting();
    Node("m_tuto").SetActive(!contents || !contents->IsIgnoreGuide());

    OnClick("m_charcterSelectBtn", [this] { GoToCharacterList(); });
    OfferVoices();
    InitLanguage();
}

/// To be downloaded in one edition only.
void SettingPopup::OfferVoices() {
    const bool isOffered =
        Project::currentType() == ProjectType::Halden_Japan && BattleFieldUI::Instance()->ExtraDownloadUI;
    Node("additionalSoundBtn").SetActive(isOffered);
    if (!isOffered) return;
    OnClick("additionalSoundBtn", [this] {
        Close();
        if (const auto menu = OrvaneUIManager::FindUIControlByUIView(UIControlType::BFMenuUI)) menu->Close();
        OrvaneUIManager::OpenUIControl(UIControlType::DiskSpaceAlertPopup);
    });
    Part<CommonButton>("additionalSoundBtn")->SetBlock(!ExtraDownloadUI::CheckUpdate());
}

void SettingPopup::GoToCharacterList() {
    if (Project::currentType() == ProjectType::Halden_Japan) {
        const auto leave = [] { NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT); };
        OrvaneUIManager::YesNoPopup(cText::GetText(LeaveText), leave, {}, cText::GetText(LeaveYesText), {}, UIPriorType::system);
        return;
    }
    const auto dungeon = GameScene_PlayDungeon::Current();
    if (dungeon && GameSceneManager::Instance()->CurScene() == GameScene::MultiDungeon) dungeon->Request_ExitMultiDungeon(false);
    Close();
    // The window is gone when the answer comes.
    QuestCommands::Send_REQUEST_GOTO_CHAR_LIST([](bool isSuccess, const Record&, const ResultCode*) {
        if (!isSuccess) return;
        GameSceneManager::Instance()->LoadScene(GameScene::Lobby);
        GameSettingsManager::Instance()->DeleteGameWorld(true);
    });
}

// ---- The language

void SettingPopup::InitLanguage() {
    const auto languages = CustomConfig::LanguageSetting();
    const bool isOffered = languages && Project::curProjectInfo()->NeedMultiLanguage();
    Node("m_languageChangeBtnRoot").SetActive(isOffered);
    if (!isOffered) return;
    if (const Language* own = Language::GetByKey(UserGameSettings::LanguageSetting())) Part<CommonButton>("m_languageChangeBtn")->SetText(std::string(own->Value));
    OnClick("m_languageChangeBtn", [this] { ToggleLanguageSelectPopup(); });
    m_languageSelectList->Init(languages->LanguageViewDatas(), Bound(this, [this](const Language* chosen) { LanguageSelectHandler(chosen); }),
                               Bound(this, [this] { ToggleLanguageSelectPopup(); }));
}

void SettingPopup::ToggleLanguageSelectPopup() {
    SceneObject& list = Node("m_languageSelectRoot");
    list.SetActive(!list.ActiveSelf());
}

static void ChangeLanguage(int newLanguageKey) {
    SetLanguageSetting(newLanguageKey);
    SaveSettings();
    LanguageDataManager::Instance()->ResetCurLanguage();
    LanguageDataManager::Instance()->Refresh();
    NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT);
}

void SettingPopup::LanguageSelectHandler(const Language* language) {
    if (!language || language->Key == UserGameSettings::LanguageSetting()) return;
    auto question = TextLocalizerExtensions::GetReplacer(cText::GetText(ChangeLanguageText));
    OrvaneUIManager::YesNoPopup(question.AddValue("{language}", language->Value).Replace(),
                                [key = language->Key] { ChangeLanguage(key); });
}
