#pragma once
#include "ground/core/Singleton.h"
#include "ground/net/OrvaneUserSDKInfo.h"

/// Holds the current user's sign-in, and the key of the game server that they play on.
class SDKManager : public SingletonGameObject<SDKManager> {
public:
    /// Null before the first sign-in.
    std::shared_ptr<OrvaneUserSDKInfo> UserSdkInfo() const { return userSdkInfo; }
    void SetUserSdkInfo(std::shared_ptr<OrvaneUserSDKInfo> info) { userSdkInfo = std::move(info); }
    static bool IsNewAccount(); // whether no login is saved

    int g_nServerKey = -1; // of the current game server; -1 before the first reply
    bool NeedToUpdateServerKey() const { return g_bNeedToUpdateServerKey; }
    void RefreshServerUpdateKey() { g_bNeedToUpdateServerKey = true; }
    /// Runs AfterWork immediately, or, if the key needs an update, after the new key has come. If the update fails,
    /// AfterWork isn't called.
    void Request_UpdateServerKey(std::function<void()> AfterWork);

    double GSInitTime = 0;     // real time at which the game server's address came
    bool IsTossServer = false; // whether the user was sent here by another authentication server

    void OnStart() override;

private:
    void Send_REQUEST_MY_SERVER_KEY(std::function<void()> AfterWork);
    void OnRequest_REQUEST_MY_SERVER_KEY(bool bSuccess, const std::shared_ptr<GSObject>& gsObject,
                                         const std::function<void()>& AfterWork);
    bool g_bNeedToUpdateServerKey = true;
    std::shared_ptr<OrvaneUserSDKInfo> userSdkInfo;
};
