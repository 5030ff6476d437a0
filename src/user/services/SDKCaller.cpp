/*
 * Passes method calls to the publisher's kit and turns its named callbacks into events of PW.
 * Init(debug) runs the platform's own Init, which hands out the listener from Answer; each
 * callback then goes through OnMain into Handle, which looks it up in callRows, logs it and raises
 * the event. The desktop caller feeds fixed answers into the same path, while iOS reports only a
 * logout. isInit follows the kit's replies and decides whether Init starts the kit again.
 */
#include "user/services/SDKCaller.h"

#include "ground/core/Debugs.h"
#include "ground/core/time/TimeScheduler.h"
#include "ground/net/SDKManager.h"
#include "user/services/PW.h"

namespace {

using Arguments = SDKCaller::Arguments;

// Throws if the argument is missing or has another type. Nothing is converted: a double isn't
// accepted for an int.
template <class T>
T At(const Arguments& arguments, size_t index) {
    if (const T* value = index < arguments.size() ? std::get_if<T>(&arguments[index]) : nullptr) return *value;
    throw TypeError("the publisher's kit left out an argument");
}

/// The event for each callback, and its text in the log. Session ids and tokens must not be logged.
struct CallRow {
    const char *callback, *name;
    void (*raise)(const Arguments&);
    // Null means that only the name is logged.
    std::string (*details)(const Arguments&) = nullptr;
};
const CallRow callRows[] = {
    {"onInitSuccess", "OnInitSuccess", [](const auto&) { (*PW::onInitSuccess)(); }},
    {"onInitFail", "OnInitFail", [](const auto&) { (*PW::onInitFail)(); }},
    {"onLogin", "OnLogin",
     [](const auto& a) { (*PW::onLogin)(At<std::string>(a, 0), At<std::string>(a, 1), At<std::string>(a, 2)); },
     [](const auto& a) { return ": userID = " + At<std::string>(a, 0); }},
    {"onSessionIdExpiration", "OnSessionIdExpiration", [](const auto&) { (*PW::onSessionIdExpiration)(); }},
    {"onCheckServerSuccess", "OnCheckServerSuccess", [](const auto&) { (*PW::onCheckServerSuccess)(); }},
    {"onCheckServerFail", "OnCheckServerFail", [](const auto& a) { (*PW::onCheckServerFail)(At<std::string>(a, 0)); },
     [](const auto& a) { return ": errorMessage = " + At<std::string>(a, 0); }},
    {"onServerList", "OnServerList", [](const auto& a) { (*PW::onServerList)(At<std::string>(a, 0)); },
     [](const auto& a) { return ": json = " + At<std::string>(a, 0); }},
    {"onLogout", "OnLogout", [](const auto&) { (*PW::onLogout)(); }},
    {"onPayResult", "OnPayResult", [](const auto& a) { (*PW::onPayResult)(At<bool>(a, 0), At<int>(a, 1)); },
     [](const auto& a) { return Format(": isSuccess = {0}, point = {1}", At<bool>(a, 0), At<int>(a, 1)); }},
    {"onFacebookShareSuccess", "OnFacebookShareSuccess", [](const auto&) { (*PW::onFacebookShareSuccess)(); }},
    {"onFacebookShareFail", "OnFacebookShareFail", [](const auto&) { (*PW::onFacebookShareFail)(); }},
};

} // namespace

void SDKCaller::Init(bool debug) {
    // Comes before the start, so that the log and, on Android, the kit already have the setting.
    SetDebug(debug);
    ShowLog("Init: isDebug = " + TextOf(debug));
    if (isInit) Engine::Post([] { (*PW::onInitSuccess)(); });
    else Init();
}

SDKCaller::Listener SDKCaller::Answer() {
    return OnMain(this,
                  [this](const std::string& callback, const Arguments& arguments) { Handle(callback, arguments); });
}

void SDKCaller::Handle(const std::string& callback, const Arguments& arguments) {
    const auto row = std::ranges::find(callRows, callback, &CallRow::callback);
    if (row == std::end(callRows)) return Debugs::LogError("The publisher's kit called " + callback);
    // details runs even with logging off, so in those rows a missing argument throws here, before
    // the event is raised.
    ShowLog(row->name + (row->details ? row->details(arguments) : ""));
    // Set before the event, so a handler that calls Init again finds the new state. After
    // onInitFail the next Init starts the kit again.
    if (callback == "onInitSuccess") isInit = true;
    if (callback == "onInitFail") isInit = false;
    row->raise(arguments);
}

void SDKCaller::ShowLog(const std::string& message) const {
    if (isDebug) Debugs::Log(message);
}

// The SDK on Android.

void AndroidSDKCaller::SetDebug(bool on) {
    SDKCaller::SetDebug(on);
    Call("setDebug", {on});
}

void AndroidSDKCaller::Init() {
    // The listener must be in place before "init", because the bridge may answer inside that call,
    // and it sends onInitFail only if there is a listener.
    PublisherBridge::Instance().SetListener(Answer());
    Call("init", {});
}

void AndroidSDKCaller::Call(const std::string& method, const Arguments& arguments) {
    PublisherBridge::Instance().Call(method, arguments);
}

// Its replacement on desktops.

void EditorSDKCaller::Call(const std::string& method, const Arguments& arguments) {
    const Listener answer = Answer();
    if (method == "login") answer("onLogin", {"userID", "sessionID", "token"});
    if (method == "checkSever") answer("onCheckServerSuccess", {});
    if (method == "getServerList") answer("onServerList", {"json"});
    // The first argument must be an int, as onPayResult reads it back as one; an empty list throws
    // in at(0).
    if (method == "pay") answer("onPayResult", {true, arguments.at(0)});
    if (method == "purchaseItem") answer("onPayResult", {false, 0});
    if (method == "shareToFacebook") answer("onFacebookShareSuccess", {});
    if (method != "showMemberCenterPage") return;
    const auto scheduler = TimeScheduler::Instance();
    // Opening the page again before the timer has run out starts the wait anew, instead of sending
    // two logouts.
    if (timer) scheduler->DelistSingleTimer(timer);
    timer = scheduler->EnlistSingleTimer(2, [answer] { answer("onLogout", {}); });
}

// The SDK on iOS.

COMPONENT(iOSResponseMono);

void IOSSDKCaller::Init() {
    const auto manager = SDKManager::Instance();
    if (!manager) return;
    auto ear = manager->Object().Get<iOSResponseMono>();
    // No success is reported here, so isInit stays false and each Init(debug) comes back to this
    // point. Looking for the component first avoids adding a second one.
    if (!ear) ear = manager->Object().Add<iOSResponseMono>();
    ear->callback = Answer();
}

void iOSResponseMono::iOSResponseReLogin(const std::string&) {
    Debugs::Log("iOSResponseMono.iOSResponseReLogin");
    if (callback) callback("onLogout", {});
}
