#pragma once
#include "devtools/bench/ScreenButtons.h"
#include "engine/SceneObject.h"
#include "ground/core/NamedEnum.h"

#include <variant>

/// A button for each function of the publisher's SDK, and a log of its replies.
class SimpleGUI : public Component {
public:
    NAMED_MEMBER_ENUM(ButtonType, int, Clear, Init, Login, CheckServerServerAvailable, CheckServerServerUnavailable,
                      GetServerList, ShowMemberCenterPage, ShowCustomerServicePage, Logout, CheckPurchase,
                      CreateCharacter, SelectCharacter, Pay, ShareToFacebook, GetFacebookInvitableFriendList,
                      GetFacebookFriendList, GetFacebookInviter, GetFacebookAppInvitationCode, ShareToLine, Tracking100,
                      Tracking99, Tracking1000)
    static constexpr int ButtonCount = static_cast<int>(ButtonType::Tracking1000) + 1;

    Rect leftRect, rightRect; // in screen pixels: area for the buttons, area for the log
    float buttonSize = 0;
    int textSize = 0;
    std::string log;

    void ResultAction(ButtonType buttonType);
    void Append(const std::string& line);

    void OnWake() override;
    void OnStart() override;
    void OnFrame() override;

private:
    void AddEvent();
    void ShowLog();
    ScreenButtons buttons{this};
    Ref<SceneObject> logArea;
};

/// Replaces the phone's own receiver, and only logs.
class iOSResponseTestMono : public Component {
public:
    void iOSResponseReLogin(const std::string& result);
};

/// Adds an iOSResponseTestMono to the SDKManager's object.
class iOSPW_SampleGUI : public Component {
public:
    void OnStart() override;
};
