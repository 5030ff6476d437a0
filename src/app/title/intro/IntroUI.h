#pragma once
#include "app/title/intro/IntroUIStateData.h"
#include "engine/Tween.h"
#include "ground/data/texts/Localization.h"
#include "ground/net/AuthServerList.h"
#include "ground/ui/framework/windows/OrvaneUIWindow.h"

class BackGround_View;
class BoxCollider;
class CommonTextLayout;
class CustomTextMesh;
class DownloadProgress_View;
class GameScene_Login;
class Kit2dSprite;
class LoginType_View;
class MainTitle_View;
class MinigameUI;
class Notification_View;
class ServerSelect_View;
class SplashLogo_View;
class TermsOfService_View;
class TessaryLogo_View;
class Texture;
enum class ePlatformType : int;
enum class eStoreType : int;

/// The title window, used from the first logos to the end of the data check. Its states decide what it shows.
class IntroUI : public OrvaneUIWindow, public ILocalize {
public:
    using eStateType = IntroStateType;
    using IntroUIStateData = ::IntroUIStateData;
    using Action = std::function<void()>;
    static constexpr float FadeTime = 0.3f;

    inline static PerRun<bool> AlreadyShowSplashLogo;
    /// For tests that sign in themselves: the window sends no requests, and shows nothing before the data check.
    inline static PerRun<bool> staysBlank;

    Ref<BackGround_View> backGround_View;
    Ref<TessaryLogo_View> tessaryLogo_View;
    Ref<SplashLogo_View> splashLogo_View;
    Ref<TermsOfService_View> termsOfService_View;
    Ref<MainTitle_View> mainTitle_View;
    Ref<LoginType_View> loginType_View;
    Ref<ServerSelect_View> serverSelect_View;
    Ref<DownloadProgress_View> downloadProgress_View;
    Ref<Notification_View> notification_View;
    Ref<MinigameUI> minigameUI;

    Ref<GameScene_Login> scene;
    std::vector<ePlatformType> targetLoginTypeList; // the providers that the player can choose from
    std::optional<AuthServerList> currentSelectedServerData;
    std::optional<IntroInfo> LoadedIntroInfo; // the current event image
    bool IsAlreadyStartFadeMain = false;

    // For the data check and its minigame.

    void OnStartDownLoad();
    void SetDownloadTip(const std::string& tip);
    void SetActiveMinigameUI(bool value);
    void SetActivedBackground(bool value);
    void ShowSceneryAtOnce(); // shows the scenery instead of the black screen before the logos
    void ShowGoToLobbyButton();

    // The list of servers and their status.

    void LoadServerList();
    void LoadServerStatus();
    virtual void OnLoadIntroInfos(const std::vector<IntroInfo>& infos);
    virtual void OnLoadUpdateInfo(const std::function<bool(eStoreType, int)>& canUpdateFunc);
    void OnSuccessToLoadIntroImage(std::shared_ptr<Texture> texture, const IntroInfo& introInfo, bool isWrite);
    void OnSuccessToLoadUpdateInfo(bool canUpdate);

    // For the states (IntroUIFades.cpp). If `dt` is 0, the change is complete when the call returns.

    void ActivateTitle(bool activate, bool activateBGMask, float dt = FadeTime);
    void ActivateMask(bool activate, float dt = FadeTime); // also blocks touches
    void ActivateBackBtn(bool activate, float dt = FadeTime, Action action = {});
    /// Shows the banner for about `dt` seconds; 0 hides it.
    void ActivateNotification(const std::string& txt, float dt);
    void ShowCopyright(bool isShow);
    Tween DOFadeImgCol(Ref<Kit2dSprite> img, Ref<BoxCollider> col, bool activate, float dt, Action action);
    void DoFadeImgs(bool activate, float dt, Action action, const std::vector<Ref<Kit2dSprite>>& img);
    void DoFadeTxt(bool activate, float dt, Action action, const std::vector<Ref<CustomTextMesh>>& txt);
    void DoColorTxt(Color top, Color bot, Color outline, float dt, Action action,
                    const std::vector<Ref<CustomTextMesh>>& txt);
    /// Fades all sprites and texts of an object and those below it. FadeIn starts fully transparent.
    void Fade(SceneObject& part, bool activate, float dt = FadeTime, Action action = {});
    void FadeIn(SceneObject& part, float dt = FadeTime, Action action = {});

    /// Selects this server.
    void UseServer(const std::string& entry);
    static std::string GetSpriteName(int serverStatus);
    static std::string ServerLine(const AuthServerList& server); // name, and whether it allows new characters
    /// The states before the first main screen, and that screen itself.
    static std::vector<eStateType> OpeningStates(bool playsSplash, bool isPublisherEdition, bool termsAccepted);

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void Close() override;
    bool OnClickBackBtn() override;
    void OnLocalize() override;
    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnDestroy() override;

private:
    void ExecuteUiState();
    void RestoreSignIns();
    void After(float dt, Action action);

    std::vector<Ref<CommonTextLayout>> textList;
    Tween maskSeq, backBtnSeq, notifySeq1, notifySeq2, notifySeq3;
};
