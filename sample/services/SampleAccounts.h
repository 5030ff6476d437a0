#pragma once
#include "sample/services/StandIn.h"
#include "user/services/GamesPlatformService.h"
#include "user/services/MessengerService.h"
#include "user/services/SocialNetworkService.h"

// Stand-ins for services where players have accounts. Each shows a sheet with two accounts to choose from, without a
// password. The sample server knows their tokens.

/// The e-mail address of the token's account, such as rowan@social.example. Empty if the token isn't from this service.
std::string AddressOfToken(std::string_view service, std::string_view token);

/// The sheet for signing in to a service, and the user who has signed in.
class SampleSignIn : public StandIn {
public:
    explicit SampleSignIn(std::string service) : service(std::move(service)) {}
    std::string user;          // empty if signed out
    std::string Token() const; // the user's token

protected:
    /// Answers immediately if a test has set a mood, otherwise with the player's choice: an account, or Cancel.
    void Ask(std::function<void(bool cancelled, bool failed)> onAnswer);
    std::string service;
};

class SampleSocialNetwork : public SocialNetworkService, public SampleSignIn {
public:
    SampleSocialNetwork() : SampleSignIn("social") {}
    bool IsInitialized() override { return initialized; }
    Promise<> Initialize() override;
    void SetAutoLogAppEvents(bool on) override { calls.push_back(on ? "log events" : "log no events"); }
    void ActivateApp() override { calls.push_back("activate"); }
    std::optional<SocialNetworkService::Token> AccessToken() override;
    Promise<Answer> LogIn(const std::vector<std::string>& permissions) override;
    void LogOut() override {
        calls.push_back("log out");
        user = "";
    }
    Promise<Answer> ShareLink(const Link& link) override;

    bool canInitialize = true;
    std::string postId; // for the next share
    std::vector<Link> links;

private:
    bool initialized = false;
};

class SampleMessenger : public MessengerService, public SampleSignIn {
public:
    SampleMessenger() : SampleSignIn("messenger") {}
    bool IsInitialized() override { return initialized; }
    Promise<> Initialize(const std::string& channelId) override;
    Promise<Profile> LogIn() override;
    Promise<std::string> AccessToken() override;
    void LogOut() override {
        calls.push_back("log out");
        user = "";
    }
    void ShareText(const std::string& text) override;

    bool canInitialize = true;

private:
    bool initialized = false;
};

class SampleGamesPlatform : public GamesPlatformService, public SampleSignIn {
public:
    SampleGamesPlatform() : SampleSignIn("games") {}
    bool IsInstalled() override { return installed; }
    int ServicesStatus() override { return servicesStatus; }
    void Configure(const Configuration& configuration) override;
    Promise<Answer> Authenticate(bool silent) override; // silent: signs in the last user, without a sheet
    bool IsAuthenticated() override { return !user.empty(); }
    void SignOut() override {
        calls.push_back("sign out");
        user = "";
    }
    std::string UserId() override { return user.empty() ? "" : "id-of-" + user; }
    std::string Email() override { return AddressOfToken(service, Token()); }
    std::string ServerAuthCode() override { return Token(); }
    void ShowAchievements() override;
    void PlacePopupsOnTop() override { calls.push_back("popups on top"); }

    bool installed = true;
    int servicesStatus = 0;

private:
    std::string lastUser;
};
