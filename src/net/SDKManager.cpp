/*
 * Keeps the server key current. Request_UpdateServerKey asks for a new one only while
 * g_bNeedToUpdateServerKey is set, and otherwise runs the work at once.
 */
#include "net/SDKManager.h"

#include "net/Protocol.h"
#include "services/SocialNetworkManager.h"

COMPONENT(SDKManager);

bool SDKManager::IsNewAccount() { return OrvaneUserSDKInfo::SavedLoginID().empty(); }

void SDKManager::OnStart() { SocialNetworkManager::Init(false); }

void SDKManager::Request_UpdateServerKey(std::function<void()> AfterWork) {
    if (g_bNeedToUpdateServerKey) Send_REQUEST_MY_SERVER_KEY(std::move(AfterWork));
    else AfterWork();
}

void SDKManager::Send_REQUEST_MY_SERVER_KEY(std::function<void()> AfterWork) {
    const auto answered = [this, AfterWork = std::move(AfterWork)](bool bSuccess, const auto& gsObject, const ResultCode*) {
        // A failed answer makes the key due again and doesn't run AfterWork.
        if (!bSuccess) {
            g_bNeedToUpdateServerKey = true;
            return;
        }
        // The key is stored first, so AfterWork can already use it.
        g_nServerKey = gsObject->GetInt("1");
        AfterWork();
    };
    // One that isn't sent leaves the key due.
    g_bNeedToUpdateServerKey = !Protocol::REQUEST_MY_SERVER_KEY->Send(Bound(this, answered));
}
