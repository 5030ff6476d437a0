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

/// A part of the title's template; it lies on that part's root.
class IntroView : public Component {
public:
    void SetShown(bool shown) { Object().SetActive(shown); }
};

class BackGround_View : public IntroView {
public:
    Ref<Kit2dSprite> main;                           // the sky, with the rest of the art below it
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
    Ref<SceneObject> bg01, bg02; // strips that rest off the screen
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

/// A server's name with its state and marks: on the main screen, and as a row of the list.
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
    Ref<SceneObject> prompt;   // it blinks
    Ref<SceneObject> controls; // all else
    Ref<SceneObject> update;   // its button and description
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
    std::vector<LoginTypeBtn> loginTypeBtnArr; // three or more, all resting in the first slot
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
    Ref<Kit2dSprite> progressBar; // its object's x scale is the fraction
    Ref<CustomTextMesh> msgTxt, perTxt, tipTxt;
    void NameFields(Fields& f) override;
};
