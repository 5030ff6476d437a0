#pragma once
#include "app/title/intro/splash/SplashDisplay.h"
#include "engine/BoxCollider.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/sound/SoundPlayData.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"
#include "ground/ui/widgets/toolkit/Kit2dUIComponentExtensions.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

enum class ePlatformType : int;

/// A component on the top object of each part of the title window.
class IntroView : public Component {
public:
    void SetShown(bool shown) { Object().SetActive(shown); }
};

class BackGround_View : public IntroView {
public:
    Ref<Kit2dSprite> main;                           // the sky; the other pictures are its children
    Ref<Kit2dSpriteFromTexture> mainOverwriteSprite; // the event image
    int mainOverwriteSpriteLoadTimeoutMinute = 1;
    Ref<Kit2dSprite> title, bgMask, blockMask, backBtnImg;
    Ref<BoxCollider> maskCollider, backBtnCol;
    Ref<Kit2dUIItem> backBtn;
    Ref<SceneObject> fx;
    Ref<CustomTextMesh> verTxt, copyright;
    void NameFields(Fields& f) override;
};

class Notification_View : public IntroView {
public:
    Ref<SceneObject> bg01, bg02; // two strips that wait outside the screen
    Ref<CustomTextMesh> txt;
    void NameFields(Fields& f) override;
};

class TessaryLogo_View : public IntroView {
public:
    Ref<Kit2dSprite> img;
    Ref<Kit2dUIItem> btn;
    bool CanSkip = false;
    void NameFields(Fields& f) override;
};

class SplashLogo_View : public SplashDisplay {};

class TermsOfService_View : public IntroView {
public:
    struct Term {
        Ref<SceneObject> row, checkMark;
        Ref<Kit2dUIItem> checkBox, detailBtn;
        void NameFields(Fields& f);
    };
    Ref<SceneObject> main, detail, loading;
    std::vector<Term> termsList;
    Ref<Kit2dUIItem> acceptBtn, declineBtn, policyToggleBtn, detailCloseBtn;
    Ref<CustomTextMesh> acceptTMesh, detailTitleTMesh, PolicyTextTemplate;
    Ref<Kit2dUIScrollableArea> policyScrollArea;
    void NameFields(Fields& f) override;
};

/// A server's name with its status and marks, for the main screen and the list of servers.
class ServerLine_View : public IntroView {
public:
    Ref<CustomTextMesh> txt;
    Ref<Kit2dSprite> iconImg;
    Ref<SceneObject> mark1, mark2, focus;
    void Show(const class AuthServerList& server);
    void NameFields(Fields& f) override;
};

class MainTitle_View : public IntroView {
public:
    Ref<SceneObject> prompt;   // the blinking text that asks for a tap
    Ref<SceneObject> controls; // everything except the prompt
    Ref<SceneObject> update;   // the button for updating the app, and its description
    Ref<Kit2dUIItem> startBtn, changeBtn, accountKeyInfoBtn, changeServerBtn, updateAppBtn;
    Ref<ServerLine_View> currentServer;
    SoundPlayData m_SoundPlayData;
    void NameFields(Fields& f) override;
};

class LoginType_View : public IntroView {
public:
    struct LoginTypeBtn {
        Ref<Kit2dUIItem> btn;
        ePlatformType type{};
        void NameFields(Fields& f);
    };
    std::vector<LoginTypeBtn> loginTypeBtnArr; // at least three; they start in the first button's position
    Ref<SceneObject> title;
    void NameFields(Fields& f) override;
};

class ServerSelect_View : public IntroView {
public:
    Ref<ServerLine_View> serverTemplate;
    Ref<Kit2dUIScrollableArea> scrollArea;
    void NameFields(Fields& f) override;
};

class DownloadProgress_View : public IntroView {
public:
    Ref<Kit2dSprite> progressBar; // the object's x scale is the progress, 0 to 1
    Ref<CustomTextMesh> msgTxt, perTxt, tipTxt;
    void NameFields(Fields& f) override;
};
