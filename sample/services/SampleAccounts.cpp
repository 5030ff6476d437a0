#include "sample/services/SampleAccounts.h"

#include "engine/Text.h"
#include "sample/services/SampleSheet.h"

static constexpr const char* Accounts[] = {"rowan", "isa"};

std::string AddressOfToken(std::string_view service, std::string_view token) {
    for (const std::string user : Accounts)
        if (token == std::string(service) + "-token-of-" + user) return user + "@" + std::string(service) + ".example";
    return "";
}

std::string SampleSignIn::Token() const { return user.empty() ? "" : service + "-token-of-" + user; }

void SampleSignIn::Ask(std::function<void(bool, bool)> onAnswer) {
    if (mood == Mood::Hangs) return;
    if (mood != Mood::Works) return onAnswer(mood == Mood::Cancels, mood == Mood::Fails);
    std::vector<SampleSheet::Choice> choices;
    for (const std::string name : Accounts)
        choices.emplace_back(name, [this, name, onAnswer] {
            user = name;
            onAnswer(false, false);
        });
    choices.emplace_back("Cancel", [onAnswer] { onAnswer(true, false); });
    SampleSheet::Open("Sample " + service, "Who is playing?", choices);
}

// The social network

Promise<> SampleSocialNetwork::Initialize() {
    calls.push_back("initialize");
    initialized = canInitialize;
    return Promise<>::Resolved();
}

std::optional<SocialNetworkService::Token> SampleSocialNetwork::AccessToken() {
    if (user.empty()) return {};
    return SocialNetworkService::Token{SampleSignIn::Token(), "id-of-" + user};
}

Promise<SocialNetworkService::Answer> SampleSocialNetwork::LogIn(const std::vector<std::string>& permissions) {
    calls.push_back("log in " + Text::Join(",", permissions));
    const Promise<Answer> result;
    Ask([result](bool cancelled, bool failed) {
        result.Resolve({.error = failed ? "The sample network is closed" : "", .cancelled = cancelled});
    });
    return result;
}

Promise<SocialNetworkService::Answer> SampleSocialNetwork::ShareLink(const Link& link) {
    links.push_back(link);
    const Promise<Answer> result;
    if (mood == Mood::Hangs) return result;
    if (mood != Mood::Works) {
        result.Resolve(
            {.error = mood == Mood::Fails ? "The sample network is closed" : "", .cancelled = mood == Mood::Cancels});
        return result;
    }
    SampleSheet::Open(link.title, link.description + "\n" + link.url,
                      {{"Post", [this, result] { result.Resolve({.postId = postId}); }},
                       {"Cancel", [result] { result.Resolve({.cancelled = true}); }}});
    return result;
}

// The messenger

Promise<> SampleMessenger::Initialize(const std::string& channelId) {
    calls.push_back("initialize " + channelId);
    if (!canInitialize) return Promise<>::Rejected(std::runtime_error("The sample messenger is closed"));
    initialized = true;
    return Promise<>::Resolved();
}

Promise<MessengerService::Profile> SampleMessenger::LogIn() {
    calls.push_back("log in");
    const Promise<Profile> result;
    Ask([this, result](bool cancelled, bool failed) {
        if (cancelled) result.Reject(std::runtime_error("Cancel authentication"));
        else if (failed) result.Reject(std::runtime_error("The sample messenger is closed"));
        else result.Resolve({"id-of-" + user, "https://images.example/" + user + ".png"});
    });
    return result;
}

Promise<std::string> SampleMessenger::AccessToken() { return Promise<std::string>::Resolved(Token()); }

void SampleMessenger::ShareText(const std::string& text) {
    calls.push_back("share " + text);
    SampleSheet::Open("Sample messenger", text, {{"Post", {}}, {"Cancel", {}}});
}

// The games platform

void SampleGamesPlatform::Configure(const Configuration& configuration) {
    calls.push_back("configure " + Text::Join(",", configuration.scopes));
}

Promise<GamesPlatformService::Answer> SampleGamesPlatform::Authenticate(bool silent) {
    calls.push_back(silent ? "authenticate silently" : "authenticate");
    if (silent && mood == Mood::Works) {
        user = lastUser;
        return Promise<Answer>::Resolved({!user.empty(), user.empty() ? "nobody has signed in yet" : ""});
    }
    const Promise<Answer> result;
    Ask([this, result](bool cancelled, bool failed) {
        if (cancelled || failed)
            return result.Resolve({false, cancelled ? "Authentication CANCELED" : "no connection"});
        lastUser = user;
        result.Resolve({true, ""});
    });
    return result;
}

void SampleGamesPlatform::ShowAchievements() {
    calls.push_back("achievements");
    SampleSheet::Open("Sample games", "Achievements of " + user, {{"Close", {}}});
}
