#pragma once
#include "user/services/IAPTracker.h"
#include "user/services/SocialNetworkInfo.h"

/// An account of the publisher. While it is signed in, the publisher is told about its heroes and purchases.
class PollworthSN : public SocialNetworkInfo {
public:
    explicit PollworthSN(SocialNetworkConfiguration config);

    /// The callback is called once the publisher has accepted or refused the server.
    void Init(Result callback) override;
    void RequestLogin(Result callback) override; // Init's callback gets the result
    void RequestLink(Result) override {}
    void RequestLogout() override;
    void SavePrefs() override;
    void ClearPrefs() override {}
    void SignAuth(SocketInfo& socket, GSObject& message) override;
    void OpenAchievementUI() override {}
    void CheckAchievementProgress(const std::vector<std::pair<int, std::string>>&, int) override {}

private:
    void OnLogin(const std::string& newUserID, const std::string& newSessionID, const std::string& newToken);
    void OnCheckServer(bool isAccepted, const std::string& message);
    void OnCreateCharacter(bool isSuccess, const Record& reply, const ResultCode*);
    void OnJoinGameMap(bool isSuccess, const Record& reply, const ResultCode*);
    static void OnPurchaseIAPEvent(const StoreProduct& product);

    Result onInitializeCallback;
    std::string userID, sessionID, token; // from the last sign-in
    IAPTracker iapTracker{OnPurchaseIAPEvent};
};
