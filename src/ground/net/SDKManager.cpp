#include "ground/net/SDKManager.h"

#include "ground/net/Protocol.h"
#include "ground/net/SignInServices.h"

COMPONENT(SDKManager);

bool SDKManager::IsNewAccount() { return OrvaneUserSDKInfo::SavedLoginID().empty(); }

void SDKManager::OnStart() { SignOutOfProviders(false); }

void SDKManager::Request_UpdateServerKey(std::function<void()> AfterWork) {
    if (g_bNeedToUpdateServerKey) Send_REQUEST_MY_SERVER_KEY(std::move(AfterWork));
    else if (AfterWork) AfterWork();
}

void SDKManager::Send_REQUEST_MY_SERVER_KEY(std::function<void()> AfterWork) {
    const auto answered = [this, AfterWork](bool bSuccess, const auto& gsObject, const ResultCode*) {
        OnRequest_REQUEST_MY_SERVER_KEY(bSuccess, gsObject, AfterWork);
    };
    // If the request can't be sent, the key still needs an update.
    g_bNeedToUpdateServerKey = !Protocol::REQUEST_MY_SERVER_KEY->Send(Bound(this, answered));
}

void SDKManager::OnRequest_REQUEST_MY_SERVER_KEY(bool bSuccess, const std::shared_ptr<GSObject>& gsObject,
                                                 const std::function<void()>& AfterWork) {
    if (!bSuccess) return RefreshServerUpdateKey();
    g_nServerKey = gsObject->GetInt("1");
    if (AfterWork) AfterWork();
}
