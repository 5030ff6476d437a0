#include "app/settings/powersaving/PowerSavingManager.h"
#include "app/settings/ui/SettingControls.h"
#include "app/settings/ui/SettingPages.h"
#include "app/settings/ui/SettingPopup.h"
#include "features/dungeon/party/GameScene_PlayDungeon.h"
#include "game/Window.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/ExtraDownloadUI.h"
#include "game/travel/CommonUtilScene.h"
#include "game/tutorial/GuideTutorials.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/edition/Language.h"
#include "ground/core/edition/Project.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/data/tables/sound/SoundData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/language/LanguageChangeUIView.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/AudioChannel.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"

static constexpr int ToTitleText = 264137, LeaveYesText = 264136, ChangeLanguageText = 269438;

COMPONENT(GameSettingView);

void GameSettingView::NameFields(Fields& f) {
    f("m_backgroundVolume", m_backgroundVolume);
    f("m_effectVolume", m_effectVolume);
    f("m_voiceVolume", m_voiceVolume);
    f("m_characterVolume", m_characterVolume);
    f("m_eventPushBtn", m_eventPushBtn);
    f("m_vibrationBtn", m_vibrationBtn);
    f("m_invenPushBtn", m_invenPushBtn);
    f("m_nightVibrationBtn", m_nightVibrationBtn);
    f("m_housingPushBtn", m_housingPushBtn);
    f("m_rootingPushBtn", m_rootingPushBtn);
    f("m_tuto", m_tuto);
    f("m_isProcessQuestAuto", m_isProcessQuestAuto);
    f("m_isPowerSavingMode", m_isPowerSavingMode);
    f("m_languageChangeBtnRoot", m_languageChangeBtnRoot);
    f("m_languageChangeBtn", m_languageChangeBtn);
    f("m_languageSelectRoot", m_languageSelectRoot);
    f("m_languageSelectList", m_languageSelectList);
    f("additionalSoundBtn", additionalSoundBtn);
    f.Action("ChooseLanguage", &GameSettingView::ToggleLanguageSelectPopup);
    f.Action("ChooseCharacter", &GameSettingView::GoToCharacterList);
    f.Action("DownloadVoices", &GameSettingView::DownloadVoices);
}

void GameSettingView::Init() {
    InitVolumes();
    InitSwitches();
    OfferVoices();
    InitLanguage();
}

void GameSettingView::InitVolumes() {
    using namespace UserGameSettings;
    using enum E_AUDIO_CHANNEL_TYPE;
    struct Volume {
        Ref<SettingSlider> slider;
        int (*get)();
        void (*set)(int);
        std::array<E_AUDIO_CHANNEL_TYPE, 2> channels;
    };
    const Volume rows[] = {{m_backgroundVolume, BgmVolume, SetBgmVolume, {BGM_Map, BGM_SPECIAL}},
                           {m_effectVolume, SfxVolume, SetSfxVolume, {SE, UISE}},
                           {m_voiceVolume, Cv2DVolume, SetCv2DVolume, {CV_2D, CV_SCENARIO}},
                           {m_characterVolume, Cv3DVolume, SetCv3DVolume, {CV_3D, CV_3D}}};
    for (const Volume& row : rows) {
        const auto change = [set = row.set, channels = row.channels](float value) {
            set(static_cast<int>(std::nearbyint(value * 100)));
            for (const auto channel : channels) SoundManager::Instance()->GetAudioChannel(channel)->SetVolume(value);
        };
        row.slider->Init(static_cast<float>(row.get()) / 100, change, [](float) { SaveSettings(); });
    }
    const bool hasVoices =
        CustomConfig::DefaultConfigSetting()->UseVoice() != DefaultConfigSetting::UseVoiceState::None;
    for (const auto& voice : {m_voiceVolume, m_characterVolume}) voice->Object().SetActive(hasVoices);
}

void GameSettingView::InitSwitches() {
    using namespace UserGameSettings;
    m_eventPushBtn->Init(AllowEventPush, SetAllowEventPush, 262018);
    m_vibrationBtn->Init(UseVibration, SetUseVibration, 262019);
    m_invenPushBtn->Init(AllowInvenPush, SetAllowInvenPush);
    m_nightVibrationBtn->Init(AllowNightVibration, SetAllowNightVibration, 262020);
    m_housingPushBtn->Init(AllowHouseInvitation, SetAllowHouseInvitation);
    m_rootingPushBtn->Init(AllowItemRootingPush, SetAllowItemRootingPush, 262510);
    m_isProcessQuestAuto->Init(IsProcessQuestAuto, SetIsProcessQuestAuto);

    m_tuto->Init(TutoPlay, SetTutoPlay, 262535);
    m_tuto->Object().SetActive(!GuideTutorials::IsIgnoreGuide());

    m_isPowerSavingMode->Init(IsPowerSavingModeEnable, SetIsPowerSavingModeEnable, 264298,
                              [](bool isOn) { PowerSavingManager::Instance()->SetEnabled(isOn); });
    m_isPowerSavingMode->Object().SetActive(PowerSavingManager::Instance()->IsOpenFeature);
}

/// Only one edition has voices to download.
void GameSettingView::OfferVoices() {
    const bool isOffered =
        Project::currentType() == ProjectType::Halden_Japan && BattleFieldUI::Instance()->ExtraDownloadUI;
    additionalSoundBtn->SetActive(isOffered);
    if (isOffered) additionalSoundBtn->SetBlock(!ExtraDownloadUI::CheckUpdate());
}

void GameSettingView::DownloadVoices() {
    Object().GetInParents<SettingPopup>()->Close();
    CommonUtil::CloseUIByType(UIControlType::BFMenuUI);
    OrvaneUIManager::OpenUIControl(UIControlType::DiskSpaceAlertPopup);
}

void GameSettingView::GoToCharacterList() {
    if (Project::currentType() == ProjectType::Halden_Japan) {
        const auto leave = [] { NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT); };
        OrvaneUIManager::YesNoPopup(cText::GetText(ToTitleText), leave, {}, cText::GetText(LeaveYesText), {},
                                    UIPriorType::system);
        return;
    }
    const auto dungeon = GameScene_PlayDungeon::Current();
    if (dungeon && GameSceneManager::Instance()->CurScene() == GameScene::MultiDungeon)
        dungeon->Request_ExitMultiDungeon(false);
    Object().GetInParents<SettingPopup>()->Close();
    CommonUtil::GoToCharacterList();
}

// The language.

void GameSettingView::InitLanguage() {
    const auto languages = CustomConfig::LanguageSetting();
    const bool isOffered = languages && Project::curProjectInfo()->NeedMultiLanguage();
    m_languageChangeBtnRoot->SetActive(isOffered);
    if (!isOffered) return;
    if (const Language* own = Language::GetByKey(UserGameSettings::LanguageSetting()))
        m_languageChangeBtn->SetText(std::string(own->Value));
    auto entries = languages->LanguageViewDatas();
    std::erase_if(entries, [ofEdition = Project::curProjectInfo()->GetLanguageList()](const auto& each) {
        return !each.Language() || !std::ranges::count(ofEdition, each.Language()->Key);
    });
    m_languageSelectList->Init(entries, Bound(this, [this](const Language* chosen) { LanguageSelectHandler(chosen); }),
                               Bound(this, [this] { ToggleLanguageSelectPopup(); }));
}

void GameSettingView::ToggleLanguageSelectPopup() {
    if (!DoubleTap::IsSecondHalf()) m_languageSelectRoot->SetActive(!m_languageSelectRoot->ActiveSelf());
}

bool GameSettingView::CloseLanguages() {
    const bool wasOpen = m_languageSelectRoot->ActiveSelf();
    m_languageSelectRoot->SetActive(false);
    return wasOpen;
}

static void ChangeLanguage(int newLanguageKey) {
    using namespace UserGameSettings;
    SetLanguageSetting(newLanguageKey);
    SaveSettings();
    LanguageDataManager::Instance()->ResetCurLanguage();
    LanguageDataManager::Instance()->Refresh();
    NetworkManager::Instance()->Execute_RestartApp(eNetworkConnectType::DEFAULT);
}

void GameSettingView::LanguageSelectHandler(const Language* language) {
    if (!language || language->Key == UserGameSettings::LanguageSetting()) return;
    OrvaneUIManager::YesNoPopup(FilledText(ChangeLanguageText, {{"{language}", std::string(language->Value)}}),
                                [key = language->Key] { ChangeLanguage(key); });
}
