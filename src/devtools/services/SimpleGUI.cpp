/*
 * Puts a column of buttons on the left half of the screen and a running log on the right half, to
 * try the PW service by hand. A button press goes through ResultAction, which logs the button's
 * name and then calls PW. Replies come back later as PW events, which AddEvent has connected to
 * Append. Both directions share the string log, and ShowLog copies it to the text widget. Two
 * small components at the end deal with the object of the SDKManager.
 */
#include "devtools/services/SimpleGUI.h"

#include "devtools/bench/Piece.h"
#include "engine/Engine.h"
#include "engine/Pixels.h"
#include "engine/Scene.h"
#include "engine/device/Input.h"
#include "engine/draw/Screen.h"
#include "ground/core/Debugs.h"
#include "ground/net/SDKManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/services/PW.h"

COMPONENT(SimpleGUI);
COMPONENT(iOSResponseTestMono);
COMPONENT(iOSPW_SampleGUI);

// CreateCharacter and SelectCharacter share these values, so the one selects the character that
// the other has reported.
static constexpr const char *RoleID = "100:10", *CharacterName = "테스트";

void SimpleGUI::OnWake() { AddEvent(); }

void SimpleGUI::AddEvent() {
    // The inner lambda keeps the pointer, not a copy of the text, so pass string literals only:
    // they outlive the subscription.
    const auto hear = [this](Signal<>& event, const char* name) { event.Add(this, [=, this] { Append(name); }); };
    // Keeps just the length, so "abc" is logged as "***". The log is on the screen, and session
    // ids and tokens shouldn't be readable there.
    const auto hidden = [](const std::string& value) { return std::string(value.size(), '*'); };
    hear(*PW::onInitSuccess, "OnInitSuccess");
    hear(*PW::onInitFail, "OnInitFail");
    PW::onLogin->Add(
        this, [=, this](const std::string& userID, const std::string& sessionID, const std::string& token) {
            Append("OnLogin: userID = " + userID + ", sessionID = " + hidden(sessionID) + ", token = " + hidden(token));
        });
    hear(*PW::onSessionIdExpiration, "OnSessionIdExpiration");
    hear(*PW::onCheckServerSuccess, "OnCheckServerSuccess");
    PW::onCheckServerFail->Add(
        this, [this](const std::string& message) { Append("OnCheckServerFail: errorMessage = " + message); });
    PW::onServerList->Add(this, [this](const std::string& json) { Append("OnServerList: json = " + json); });
    hear(*PW::onLogout, "OnOutMemberPage");
}

void SimpleGUI::ResultAction(ButtonType buttonType) {
    // Logged before the call, so that a reply raised during the call still appears below its
    // button's name.
    Append("[" + std::string(EnumName(buttonType)) + "]");
    switch (buttonType) {
    // This also erases the "[Clear]" line just added. ShowLog is needed because clearing the
    // string alone leaves the old text in the widget.
    case ButtonType::Clear: return log.clear(), ShowLog();
    case ButtonType::Init: return PW::Init(true);
    case ButtonType::Login: return PW::Login();
    case ButtonType::CheckServerServerAvailable: return PW::CheckServer("199", true);
    case ButtonType::CheckServerServerUnavailable: return PW::CheckServer("1", false);
    case ButtonType::GetServerList: return PW::GetServerList();
    case ButtonType::ShowMemberCenterPage: return PW::ShowMemberCenterPage();
    case ButtonType::ShowCustomerServicePage: return PW::ShowCustomerServicePage();
    case ButtonType::Logout: return PW::Logout();
    case ButtonType::CheckPurchase: return PW::CheckPurchase();
    case ButtonType::CreateCharacter: return PW::CreateNewCharacter(RoleID, CharacterName);
    case ButtonType::SelectCharacter: return PW::SelectCharacter(RoleID, CharacterName, 10);
    case ButtonType::Pay: return PW::Pay(1);
    case ButtonType::GetFacebookInvitableFriendList: return PW::GetFacebookInvitableFriendList();
    case ButtonType::GetFacebookFriendList: return PW::GetFacebookFriendList();
    case ButtonType::GetFacebookInviter: return PW::GetFacebookInviter();
    case ButtonType::GetFacebookAppInvitationCode: return PW::GetFacebookAppInvitationCode();
    case ButtonType::ShareToLine: return PW::ShareToLine("LineTest");
    case ButtonType::ShareToFacebook:
    case ButtonType::Tracking100:
    case ButtonType::Tracking99:
    case ButtonType::Tracking1000: return; // these are only logged
    }
}

void SimpleGUI::Append(const std::string& line) {
    // The line break goes before a line, not after it, so the log neither starts nor ends with an
    // empty line.
    log += (log.empty() ? "" : "\n") + line;
    ShowLog();
}

// The screen.

void SimpleGUI::OnStart() {
    const auto width = static_cast<float>(Screen::Width()), height = static_cast<float>(Screen::Height());
    leftRect = rightRect = {0, 0, width * 0.5f, height};
    rightRect.x += leftRect.width;
    // The division drops the remainder so that rows have whole pixels: a height of 720 with 22
    // buttons gives 32, and the column ends at 704.
    buttonSize = static_cast<float>(Screen::Height() / ButtonCount);
    textSize = Screen::Height() / 20;

    for (int i = 0; i < ButtonCount; i++) {
        const auto type = static_cast<ButtonType>(i);
        // Buttons are placed in fractions of the screen, so pixels are divided by the height: at
        // 720 the third button starts at 64 / 720, about 0.09. The index is also the enum's value,
        // so a new ButtonType gets its button without a change here, as long as Tracking1000 stays
        // last.
        buttons.Add({0, static_cast<float>(i) * buttonSize / height, 0.5f, buttonSize / height},
                    std::string(EnumName(type)), [this, type] { ResultAction(type); });
    }
    const Rect screen = OrvaneUIManager::Instance()->uiCamera->ScreenExtents();
    constexpr float pixel = PixelsPerUnit;
    // Converts the camera's extents from world units to the units of the piece. The text size is
    // first taken as a share of the screen's height, for example 36 of 720 pixels or 0.05, so it
    // scales with the extents.
    logArea = MakePiece("Workbench/Log", {{"$width", screen.width / 2 * pixel}, {"$height", screen.height * pixel},
                                          {"$size", static_cast<float>(textSize) * screen.height * pixel / height}},
                        MakeScreenNode("Log"));
    // The log is half as wide as the screen, so its middle lies a quarter of the width right of
    // the centre.
    logArea->SetLocalPosition({screen.width / 4, 0, 0});
    // Shows lines that arrived before logArea existed; Append has kept them in log.
    ShowLog();
}

// Does nothing until OnStart has made logArea. No line is lost by that, as the whole log is set
// again on each call.
void SimpleGUI::ShowLog() {
    // symbols are removed, as the text comes from the SDK
    if (logArea) logArea->GetInChildren<CustomTextMesh>()->SetText(CustomTextMesh::StripSymbols(log));
}

void SimpleGUI::OnFrame() {
    if (Input::KeyDown(Input::Key::Escape)) Engine::Quit();
}

// The phone's side.

void iOSResponseTestMono::iOSResponseReLogin(const std::string&) { Debugs::Log("iOSResponseMono.iOSResponseReLogin"); }

void iOSPW_SampleGUI::OnStart() {
    const auto manager = Scene::Find<SDKManager>();
    // Without a manager there is nothing to extend, and a receiver that is already there is kept,
    // so a second start adds no duplicate.
    if (manager && !manager->Object().Get<iOSResponseTestMono>()) manager->Object().Add<iOSResponseTestMono>();
}
