#include "app/title/intro/IntroUI.h"

#include "app/patch/minigame/MinigameUI.h"
#include "app/title/intro/GameScene_Login.h"
#include "app/title/intro/IntroUIViews.h"
#include "app/title/intro/splash/SplashScreenSetting.h"
#include "app/title/intro/states/TermsOfServiceState.h"
#include "engine/Pixels.h"
#include "engine/device/Preferences.h"
#include "engine/draw/Texture.h"
#include "engine/draw/WebPicture.h"
#include "engine/net/WebRequest.h"
#include "game/events/EventImageCache.h"
#include "ground/core/Debugs.h"
#include "ground/core/ValueSets.h"
#include "ground/core/edition/Project.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "user/services/InAppTracker.h"
#include "user/services/SocialNetworkManager.h"

#include <filesystem>

static constexpr int NoNewCharactersText = 264003;

COMPONENT(IntroUI);

static OrvaneServerInfo& ServerSettings() { return NetworkManager::Instance()->orvaneServerInfo; }

void IntroUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("backGround_View", backGround_View);
    f("tessaryLogo_View", tessaryLogo_View);
    f("splashLogo_View", splashLogo_View);
    f("termsOfService_View", termsOfService_View);
    f("mainTitle_View", mainTitle_View);
    f("loginType_View", loginType_View);
    f("serverSelect_View", serverSelect_View);
    f("downloadProgress_View", downloadProgress_View);
    f("notification_View", notification_View);
    f("minigameUI", minigameUI);
}

void IntroUI::OnWake() {
    textList = Object().GetAllInChildren<CommonTextLayout>(true);
    Localization::Add(this);
}

void IntroUI::OnLocalize() {
    for (const auto& text : textList)
        if (text && text->m_bAutoInit_LanguageID) text->SetText(text->g_nLanguageID);
}

void IntroUI::Close() {
    dis.Dispose();
    Tweens::KillAll();
    OrvaneUIWindow::Close();
}

void IntroUI::OnDestroy() {
    if (*IntroUIStateData::introUI == this) IntroUIStateData::Clear(); // a new title window may already use the list
    OrvaneUIWindow::OnDestroy();
    Localization::Remove(this);
}

// Opening.

static std::string VersionText() {
    using enum eOrvaneServerType;
    const eOrvaneServerType type = ServerSettings().serverType;
    const bool isPublic =
        std::ranges::count(std::array{SERVICE, GLOBAL_SERVICE, GLOBAL_BETA, JPN_SERVICE, JPN_BETA}, type);
    return Format(isPublic ? "{0}" : "{0} ({1})", NetworkManager::OrvaneGameVersion(), type);
}

static bool HasSplashLogo() {
    const auto setting = SplashScreenSetting::OfTitle();
    return setting && setting->HasSplash();
}

static void FallBackOnDefaultServer() {
    if (AuthServerList::defaultUserConfiguration().empty() && !AuthServerList::defaultGameConfiguration().empty())
        AuthServerList::SetdefaultUserConfiguration(AuthServerList::defaultGameConfiguration());
}

std::vector<IntroStateType> IntroUI::OpeningStates(bool playsSplash, bool isPublisherEdition, bool termsAccepted) {
    std::vector states{eStateType::NONE};
    if (playsSplash) states.push_back(eStateType::SPLASH_LOGO);
    if (isPublisherEdition) states.push_back(eStateType::SDK_INIT);
    if (!termsAccepted) states.push_back(eStateType::TERMS_OF_SERVICE);
    states.push_back(eStateType::MAIN_SCREEN);
    return states;
}

void IntroUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    OrvaneUIWindow::Init(data, bInitLocalPos);
    IntroUIStateData::Clear();
    *IntroUIStateData::introUI = this;
    backGround_View->verTxt->SetText(VersionText());
    backGround_View->copyright->Object().SetActive(false);
    dis.Add(OnClickAsObservable(backGround_View->backBtn).Subscribe(this, [] { IntroUIStateData::PrevState(); }));
    if (*staysBlank) return IntroUIStateData::AddState(eStateType::NONE);

    scene = As<GameScene_Login>(GameSceneManager::Instance()->GameScene_Base);
    ActivateTitle(false, false, 0);
    ActivateTitle(true, true);
    const bool playsSplash = !*AlreadyShowSplashLogo && HasSplashLogo();
    SetActivedBackground(!playsSplash);
    splashLogo_View->Object().SetActive(playsSplash); // black while the servers are being requested
    if (playsSplash) *AlreadyShowSplashLogo = true;
    else InAppTracker::SplashImage();
    for (const eStateType each :
         OpeningStates(playsSplash, Project::IsPublisherEdition(), TermsOfServiceState::IsAccepted()))
        IntroUIStateData::AddState(each);

    AuthServerList::CheckSavedConfigure();
    FallBackOnDefaultServer();
    LoadServerList();
    dis.Add(AuthServerList::isDone->Where(std::identity()).Subscribe(this, &IntroUI::ExecuteUiState));
}

void IntroUI::UseServer(const std::string& entry) {
    *AuthServerList::CurrentServer = currentSelectedServerData.emplace(entry);
    ServerSettings().SetBaseInfo(*currentSelectedServerData);
}

void IntroUI::ExecuteUiState() {
    FallBackOnDefaultServer();
    UseServer(AuthServerList::defaultUserConfiguration());
    LoadServerStatus();
    const auto statusCame = AuthServerList::isServerStateDownloadDone->Where(std::identity()).First();
    dis.Add(statusCame.Subscribe(this, &IntroUI::RestoreSignIns));
}

void IntroUI::RestoreSignIns() {
    const auto restored = [this](const std::vector<SocialNetworkManager::Restored>& results) {
        for (const auto& each : results)
            if (!each.success && each.type != ePlatformType::EMAIL)
                ActivateNotification(cText::GetTextMessage(RefusalTexts::NoSuchSignIn, TextOf(each.type)), 2);
        IntroUIStateData::NextState();
    };
    SocialNetworkManager::SetAllPrefs(SocialNetworkManager::userIdx(), Bound(this, restored));
}

bool IntroUI::OnClickBackBtn() {
    if (IntroUIStateData::GoBackWithin()) return false;
    const eStateType state = *IntroUIStateData::curUIStateType;
    const bool isSigningIn = state == eStateType::WAIT_SERVER_CONNECT && SocialNetworkManager::IsSigningIn();
    if (isSigningIn) SocialNetworkManager::Init(false); // a third-party service might never reply
    if (isSigningIn || state == eStateType::SELECT_LOGIN_TYPE || state == eStateType::SELECT_SERVER_TYPE)
        IntroUIStateData::PrevState();
    else if (!AndroidBackButtonManager::Instance()->isAlertNow())
        OrvaneUIManager::YesNoPopup(cText::GetText(ButtonTexts::QuitGame),
                                    [] { NetworkManager::Instance()->Execute_QuitApp(0); });
    return false;
}

// The server status.

std::string IntroUI::GetSpriteName(int serverStatus) {
    return serverStatus == 2 ? "scene_icon_208" : serverStatus == 3 ? "scene_icon_209" : "scene_icon_207";
}

std::string IntroUI::ServerLine(const AuthServerList& server) {
    const bool isOpen = AuthServerList::ServerStatus->CanCreateCharacter(server.seqID);
    return Format("{0} {1}", server.seqName, isOpen ? "" : cText::GetText(NoNewCharactersText));
}

void IntroUI::LoadServerList() {
    AuthServerList::Init(scene->dis, Bound(this, [this] { ShowSceneryAtOnce(); }));
}

void IntroUI::LoadServerStatus() {
    AuthServerList::RequestServerStatus(Bound(this, [this](const ServerStatusJson& status) {
        OnLoadIntroInfos(status.intro);
        OnLoadUpdateInfo([status](eStoreType store, int version) { return status.CanUpdateApp(store, version); });
    }));
}

void IntroUI::OnLoadIntroInfos(const std::vector<IntroInfo>& infos) {
    const auto valid = std::ranges::find_if(infos, &IntroInfo::IsValid);
    if (valid == infos.end()) return;
    if (auto cached = EventImageCache::LoadImage(E_GAME_EVENT_TYPE::Default, 0, std::to_string(valid->ID())))
        OnSuccessToLoadIntroImage(std::move(cached), *valid, false);

    const auto decode = [](const std::string& bytes) { return TextureFromWeb(bytes); };
    const auto arrived = [this, info = *valid](const auto& texture) { OnSuccessToLoadIntroImage(texture, info, true); };
    const auto failed = [url = valid->URL()](const Failure&) { Debugs::LogErrorFormat("{0} 이미지 다운로드 실패", url); };
    const auto seconds = static_cast<float>(60 * backGround_View->mainOverwriteSpriteLoadTimeoutMinute);
    dis.Add(WebRequest::GetBytes(valid->URL()).TimeOut(seconds).Select(decode).Subscribe(this, arrived, failed));
}

void IntroUI::OnSuccessToLoadIntroImage(std::shared_ptr<Texture> texture, const IntroInfo& introInfo, bool isWrite) {
    LoadedIntroInfo = introInfo;
    backGround_View->mainOverwriteSprite->Create({10}, texture, SpriteAnchor::MiddleCenter);
    const auto image = backGround_View->mainOverwriteSprite->Sprite();
    image->SetAlpha(0);
    image->SetScale({1, 1, 1});
    const float factor = backGround_View->main->GetBounds().extents.y / image->GetBounds().extents.y;
    image->SetScale({factor, factor, 1});
    if (IsAlreadyStartFadeMain) DoFadeImgs(true, FadeTime, {}, {image});
    if (!isWrite) return;
    std::error_code none; // there may be no older images
    std::filesystem::remove_all(EventImageCache::GetLocalImagePath(E_GAME_EVENT_TYPE::Default, 0, ""), none);
    EventImageCache::SaveImage(E_GAME_EVENT_TYPE::Default, 0, std::to_string(introInfo.ID()), *texture);
}

void IntroUI::OnLoadUpdateInfo(const std::function<bool(eStoreType, int)>& canUpdateFunc) {
    OnSuccessToLoadUpdateInfo(canUpdateFunc(ServerSettings().storeType(), ServerSettings().APP_VERSION));
}

void IntroUI::OnSuccessToLoadUpdateInfo(bool canUpdate) {
    mainTitle_View->update->SetActive(canUpdate);
    if (canUpdate) FadeIn(*mainTitle_View->update);
}

// The data check.

void IntroUI::OnStartDownLoad() {
    if (*staysBlank) SetActivedBackground(true);
    IntroUIStateData::GoTo(eStateType::DOWNLOAD_PROGRESS);
}

void IntroUI::SetDownloadTip(const std::string& tip) { downloadProgress_View->tipTxt->SetText(tip); }

void IntroUI::SetActiveMinigameUI(bool value) { minigameUI->Object().SetActive(value); }

void IntroUI::SetActivedBackground(bool value) { backGround_View->SetShown(value); }

void IntroUI::ShowSceneryAtOnce() {
    splashLogo_View->Object().SetActive(false);
    SetActivedBackground(true);
}

void IntroUI::ShowGoToLobbyButton() {
    downloadProgress_View->SetShown(false);
    minigameUI->ShowGoToLobby();
}
