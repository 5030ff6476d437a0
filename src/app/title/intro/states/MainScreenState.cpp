#include "app/title/intro/states/MainScreenState.h"

#include "app/settings/PopupSelectFxQuality.h"
#include "app/title/intro/GameScene_Login.h"
#include "engine/device/Preferences.h"
#include "engine/device/ProtectedStorage.h"
#include "ground/core/Debugs.h"
#include "ground/core/ValueSets.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/cResource.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/SDKManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/requests/AccountInputRequests.h"
#include "user/services/InAppTracker.h"
#include "user/services/cSystemInfo.h"

static constexpr int OnlyOnThisDeviceText = 261560;
static constexpr int NotLinkedText = 261558;
static constexpr int GetNewVersionText = 269415;

using State = IntroStateType;

static bool IsJapanese() { return Project::currentType() == ProjectType::Halden_Japan; }

static void ChooseAssetQuality() {
    const int memory = cSystemInfo::systemMemorySize();
    if (!CustomConfig::DefaultConfigSetting()->IntroUiSetting().showFxQualitySelectPopup)
        return AssetbundleQualityConfig::Set(AssetbundleQualityConfig::DecideByMemory(memory));
    OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_SELECT_FX_QUALITY,
        std::make_shared<CommonPopup_Select_FxQuality>(memory, &AssetbundleQualityConfig::Set));
}

MainScreenState::MainScreenState(Ref<IntroUI> introUI) : IntroUIBaseState(introUI), uiView(introUI->mainTitle_View) {
    uiView->m_SoundPlayData.m_eAudioClipGroup = E_AUDIO_CLIP_GROUP::Stop;
    SoundManager::Instance()->Play(uiView->m_SoundPlayData);
    Localization::Add(this);
}

void MainScreenState::OnLocalize() {
    if (introUI->currentSelectedServerData) uiView->currentServer->Show(*introUI->currentSelectedServerData);
}

void MainScreenState::Show(Action onComplete) {
    const bool isBasic = !Project::IsPublisherEdition();
    ScreenWrapper::ForceUpdate();
    SDKManager::Instance()->SetUserSdkInfo(nullptr);
    introUI->IsAlreadyStartFadeMain |= isBasic;
    introUI->ActivateBackBtn(false);
    introUI->ActivateMask(false);
    introUI->ActivateTitle(true, false);

    uiView->SetShown(true);
    uiView->changeBtn->Object().SetActive(isBasic);
    uiView->accountKeyInfoBtn->Object().SetActive(isBasic &&
                                                  CustomConfig::DefaultConfigSetting()->EnableDeviceChange());
    uiView->changeServerBtn->Object().SetActive(!IsJapanese() || Preferences::GetInt("SERVER_COUNT", 2) >= 2);
    OnLocalize();
    EnableButtons(false);
    Blink();
    introUI->FadeIn(*uiView->controls, IntroUI::FadeTime, Bound(this, [this, onComplete] {
        onComplete();
        Listen();
    }));

    if (isBasic && GameScene_Login::HasUnlinkedAccount())
        introUI->ActivateNotification(cText::GetText(OnlyOnThisDeviceText), 2);
    if (isBasic) ChooseAssetQuality();
    introUI->ShowCopyright(true);
}

void MainScreenState::Hide(Action onComplete) {
    seq.Kill();
    dis.Dispose();
    uiView->SetShown(false);
    onComplete();
}

void MainScreenState::Blink() {
    const auto glow = uiView->prompt->Get<Kit2dSprite>();
    const auto text = uiView->prompt->GetInChildren<CustomTextMesh>();
    const auto set = [glow, text](float alpha) {
        glow->SetAlpha(alpha);
        text->ForceAlpha(alpha);
    };
    set(0);
    seq = Tweens::Sequence(this).Append(Tweens::Progress(this, 0.5f, set).SetEase(Ease::OutQuad)).AppendInterval(0.5f)
              .Append(Tweens::Progress(this, 0.7f, [set](float t) { set(1 - t); }).SetEase(Ease::InQuad))
              .AppendInterval(0.1f).SetLoops(Tween::Endless);
}

void MainScreenState::Listen() {
    EnableButtons(true);
    OnClick(uiView->startBtn, [this] { Start(); });
    OnClick(uiView->changeBtn, [this] { ChangeAccount(); });
    OnClick(uiView->accountKeyInfoBtn, [this] { EnterAccountKey(); });
    OnClick(uiView->updateAppBtn, [this] { OnBtnUpdateApp(); });
    OnClick(uiView->changeServerBtn, [this] { OnBtnClicked(State::SELECT_SERVER_TYPE); });
}

void MainScreenState::EnableButtons(bool on) {
    for (const auto& button : {uiView->startBtn, uiView->changeBtn, uiView->accountKeyInfoBtn, uiView->updateAppBtn,
                               uiView->changeServerBtn})
        button->SetEnabled(on);
}

void MainScreenState::Start() {
    const auto signIn = [this](ePlatformType type) {
        introUI->scene->selectedPlatformType.SetValue(type);
        OnBtnClicked(State::WAIT_SERVER_CONNECT);
    };
    if (Project::IsPublisherEdition()) return signIn(Project::curProjectInfo()->GetPlatformType(0));
    const auto pending = SDKManager::Instance()->UserSdkInfo();
    if (pending && pending->loginType == ePlatformType::GUEST_MIGRATE) return Debugs::Log("Touch Login");
    if (!SDKManager::IsNewAccount()) return signIn(ePlatformType::INPUT_LOGIN);

    introUI->ActivateNotification("", 0);
    if (IsJapanese()) return signIn(ePlatformType::GUEST_LOGIN);
    introUI->scene->selectedPlatformType.SetValue(ePlatformType::GUEST_LOGIN);
    ChangeAccount();
}

void MainScreenState::ChangeAccount() {
    introUI->targetLoginTypeList = Project::curProjectInfo()->GetPlatformTypes();
    const auto leave = Bound(this, [this] { OnBtnClicked(State::SELECT_LOGIN_TYPE); });
    if (!GameScene_Login::HasUnlinkedAccount()) return leave();
    NetworkManager::Instance()->Execute_ErrorPopup(cText::GetText(NotLinkedText), leave, [] {});
}

void MainScreenState::EnterAccountKey() {
    const auto commit = [](const std::string& accountKey, const std::string& passKey) {
        const auto pending = SDKManager::Instance()->UserSdkInfo();
        SDKManager::Instance()->SetUserSdkInfo(std::make_shared<OrvaneUserSDKInfo>(
            pending ? pending->LoginID() : OrvaneUserSDKInfo::SavedLoginID(),
            pending ? pending->LoginPW() : ProtectedStorage::GetText(cResource::LatestLoginPWDKey), accountKey,
            passKey));
    };
    OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_INPUT_LOGIN_ACCOUNT_KEY,
        std::make_shared<CommonPopup_Input_LoginAccountKey>(commit, &IntroUIStateData::PrevState));
}

void MainScreenState::OnBtnUpdateApp() {
    EnableButtons(false);
    const auto leaveForStore = [] {
        Device::OpenUrl(NetworkManager::Instance()->orvaneServerInfo.storeURL());
        NetworkManager::Instance()->Execute_QuitApp(3);
    };
    OrvaneUIManager::YesNoPopup(cText::GetText(GetNewVersionText), leaveForStore,
                                Bound(this, [this] { EnableButtons(true); }));
}

void MainScreenState::OnBtnClicked(IntroStateType nextState) {
    if (nextState != State::WAIT_SERVER_CONNECT) introUI->ActivateNotification("", 0);
    InAppTracker::StartClick();
    IntroUIStateData::GoTo(nextState);
}
