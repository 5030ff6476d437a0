#include "sample/services/SamplePublisher.h"

void SamplePublisher::ShowPage(const std::string& text, const std::vector<SampleSheet::Choice>& choices) {
    SampleSheet::Open("Sample publisher", text, choices);
}

void SamplePublisher::Call(const std::string& method, const Arguments& given) {
    calls.push_back(method);
    arguments.push_back(given);
    if (!listener) return; // it hasn't been started
    const auto say = [this](const std::string& callback, const Arguments& told = {}) {
        return [this, callback, told] { listener(callback, told); };
    };
    if (method == "init") say(canInitialize ? "onInitSuccess" : "onInitFail")();
    if (method == "login")
        Ask([this](bool cancelled, bool failed) {
            if (!cancelled && !failed) listener("onLogin", {"id-of-" + user, "session-of-" + user, Token()});
        });
    if (method == "checkSever") serverRefusal.empty() ? say("onCheckServerSuccess")() : say("onCheckServerFail", {serverRefusal})();
    if (method == "getServerList") say("onServerList", {"[]"})();
    if (method == "logout") {
        user = "";
        say("onLogout")();
    }
    if (method == "showMemberCenterPage")
        ShowPage("Signed in as " + user, {{"Sign out", [this] { Call("logout", {}); }}, {"Close", {}}});
    if (method == "showCustomerServicePage") ShowPage("How can we help?", {{"Close", {}}});
    if (method == "pay") ShowPage("No money is taken.", {{"Pay", say("onPayResult", {true, 100})}, {"Cancel", say("onPayResult", {false, 0})}});
    if (method == "shareToFacebook")
        ShowPage(std::get<std::string>(given.at(0)) + "\n" + std::get<std::string>(given.at(1)),
                 {{"Post", say("onFacebookShareSuccess")}, {"Cancel", say("onFacebookShareFail")}});
    if (method == "shareToLine") ShowPage(std::get<std::string>(given.at(0)), {{"Post", {}}, {"Cancel", {}}});
}
