#include "ground/net/OrvaneUserSDKInfo.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/Text.h"
#include "engine/device/ProtectedStorage.h"
#include "ground/core/Debugs.h"
#include "ground/core/util/MDNManager.h"
#include "ground/data/tables/cResource.h"
#include "ground/net/AuthServerList.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/SDKManager.h"
#include "ground/net/SignInServices.h"
#include "ground/net/SocketInfo.h"
#include "ground/net/wire/GSObjectUtil.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"

using cResource::LatestLoginIDKey, cResource::LatestLoginPWDKey;

static const OrvaneServerInfo& ServerSettings() { return NetworkManager::Instance()->orvaneServerInfo; }

// Signing in.

OrvaneUserSDKInfo::OrvaneUserSDKInfo(ePlatformType nPlatformType) : loginType(nPlatformType) {
    ClearLoginInfo();
    Start();
}

OrvaneUserSDKInfo::OrvaneUserSDKInfo(ePlatformType nPlatformType, bool) : loginType(nPlatformType) {
    if (SDKManager::IsNewAccount()) {
        ClearLoginInfo();
    } else {
        loginID = SavedLoginID();
        loginPW = ProtectedStorage::GetText(LatestLoginPWDKey);
        loginType = ePlatformType::INPUT_LOGIN;
    }
    Start();
}

OrvaneUserSDKInfo::OrvaneUserSDKInfo(std::string id, std::string password, ePlatformType platformLoginType)
    : loginType(platformLoginType), loginID(std::move(id)), loginPW(std::move(password)) {
    ProtectedStorage::SetText(LatestLoginPWDKey, loginPW);
    ProtectedStorage::SetText(LatestLoginIDKey, loginID);
    if (loginType == ePlatformType::GUEST_MIGRATE) {
        AccountKey = loginID;
        UserPasswd = loginPW;
    }
    Start();
}

OrvaneUserSDKInfo::OrvaneUserSDKInfo(std::string id, std::string password, std::string accountKey,
                                     std::string userPasswd)
    : loginType(ePlatformType::GUEST_MIGRATE), AccountKey(std::move(accountKey)), UserPasswd(std::move(userPasswd)),
      loginID(std::move(id)), loginPW(std::move(password)) {
    Start();
}

void OrvaneUserSDKInfo::Start() { NetworkManager::Instance()->SetNetState(NetworkStateType::Intro); }

// The device.

const std::string& OrvaneUserSDKInfo::Uuid() { return uuid.empty() ? uuid = CreateUUID() : uuid; }
const std::string& OrvaneUserSDKInfo::ImgUrl() { return imgUrl.empty() ? imgUrl = CreateImgUrl() : imgUrl; }
const std::string& OrvaneUserSDKInfo::HpNum() { return hpNum.empty() ? hpNum = GetPhoneNumber() : hpNum; }

// Older installations have ids with hyphens, and the servers identify their guests by the first ten digits only. New
// ids are used in full, as ten digits can be guessed.
std::string OrvaneUserSDKInfo::CreateUUID() {
    const std::string id = Device::UniqueId(), digits = Text::Replace(id, "-", "");
    return Text::ToLower(id == digits ? digits : Text::First(digits, 10));
}
std::string OrvaneUserSDKInfo::CreateImgUrl() {
    return Engine::IsDevelopment() ? ServerSettings().imageURL + std::to_string(Random::Range(1, 41)) + "%29.png" : "";
}
std::string OrvaneUserSDKInfo::GetPhoneNumber() { return MDNManager::MDN(); }

// The saved login.

std::string OrvaneUserSDKInfo::SavedLoginID() { return ProtectedStorage::GetText(LatestLoginIDKey); }

/// Saves the id last: if the app is ended in between, there must be no saved id without its password.
void OrvaneUserSDKInfo::SaveLoginInfo(const std::string& newID, const std::string& newPW) {
    if (!newPW.empty()) {
        loginPW = newPW;
        ProtectedStorage::SetText(LatestLoginPWDKey, loginPW);
    }
    if (!newID.empty()) {
        loginID = newID;
        ProtectedStorage::SetText(LatestLoginIDKey, loginID);
    }
}
void OrvaneUserSDKInfo::ClearLoginInfo() {
    ProtectedStorage::Remove(LatestLoginIDKey);
    ProtectedStorage::Remove(LatestLoginPWDKey);
}

// Login requests.

LoginRequest OrvaneUserSDKInfo::GetAuthLoginRequest(SocketInfo& socket) {
    using enum ePlatformType;
    const OrvaneServerInfo& server = ServerSettings();
    LoginRequest request{Uuid(), "", server.ORVANE_AUTH_ZONE};
    if (loginType == INPUT_LOGIN || loginType == GUEST_INPUT) request.User = loginID;
    if (loginType == INPUT_LOGIN) request.Password = loginPW;

    GSObject& data = *request.Data;
    data.PutInt("g", AuthServerList::defaultUserSeq());
    data.PutInt("1", server.APP_VERSION);
    data.PutByteArray("2", socket.GetEncrypt(Uuid()));
    data.PutByte("3", static_cast<uint8_t>(server.storeType()));
    data.PutByte("4", static_cast<uint8_t>(loginType));
    if (waitingCode != -1) data.PutLong("w", waitingCode);
    if (loginType == GUEST_INPUT) {
        data.PutByteArray("8", socket.GetEncrypt(loginPW));
    } else if (loginType == GUEST_MIGRATE) {
        data.PutByteArray("7", socket.GetEncrypt(AccountKey));
        data.PutByteArray("8", socket.GetEncrypt(UserPasswd));
    } else if (loginType != INPUT_LOGIN) {
        SignWithProviders(socket, data);
    }
    return request;
}

LoginRequest OrvaneUserSDKInfo::GetGameLoginRequest(SocketInfo& socket) {
    const OrvaneServerInfo& server = ServerSettings();
    LoginRequest request{loginID, loginPW, server.ORVANE_GAME_ZONE + std::to_string(GsZoneKey)};
    GSObject& data = *request.Data;
    data.PutInt("g", AuthServerList::defaultUserSeq());
    data.PutByteArray("1", socket.GetEncrypt(loginPW));
    data.PutInt("2", GsUpdateKey);
    data.PutInt("4", server.APP_VERSION);
    data.PutByte("5", static_cast<uint8_t>(server.storeType()));
    data.PutByteArray("6", socket.GetEncrypt(HpNum()));
    data.PutByteArray("8", socket.GetEncrypt(ImgUrl()));
    data.PutByte("9", SDKManager::IsNewAccount());
    data.PutByteArray("10", socket.GetEncrypt(Uuid()));
    data.PutByte("11", GsIsTossServer);
    data.PutInt("12", GsUserSessionKey);
    data.PutString("13", PushToken());
    return request;
}

// The game server.

std::shared_ptr<SocketInfo> OrvaneUserSDKInfo::GetServer() const {
    return std::make_shared<SocketInfo>(GsIP, GsPort, eSocketType::GAME);
}

bool OrvaneUserSDKInfo::SaveServerInfo(const std::shared_ptr<GSObject>& obj, bool bWrap) {
    const auto manager = SDKManager::Instance();
    const OrvaneServerInfo& settings = ServerSettings();
    const auto block = bWrap ? obj->GetGSObject("1") : obj;
    const auto numberOf = [](const auto& from, const char* key) {
        return from->ContainsKey(key) ? from->GetInt(key) : -1;
    };
    const std::string host = GSObjectUtil::GetString(block, "1"), resourceHost = GSObjectUtil::GetString(block, "c");
    const bool isToss = bWrap && GSObjectUtil::GetByte(obj, "2") == 1;

    // The client accepts only hosts from its settings, and the game server that the authentication server named.
    const auto isKnown = [&](const std::string& each) {
        if (each.empty() || each == signedInHost || settings.IsServerHost(each)) return true;
        return Debugs::LogError("The client doesn't move to the unknown server ", each), false;
    };
    if (bWrap && !isToss) signedInHost = host;
    if (!isKnown(host) || (isToss && !isKnown(resourceHost))) return false;

    manager->GSInitTime = Clock::RealTime();
    GsIP = host;
    GsPort = numberOf(block, "2");
    GsResIP = resourceHost;
    GsAppVer = GSObjectUtil::GetString(block, "a");
    GsUpdateKey = numberOf(block, "3");
    GsZoneKey = numberOf(block, "4");
    GsIsTossServer = isToss;
    GsUserSessionKey = bWrap ? numberOf(obj, "3") : -1;
    if (!isToss) return true;

    manager->IsTossServer = true;
    if (GsIP.empty()) OrvaneUIManager::DebugBreakPopup("TossServer auth ip 정보가 없습니다.");
    if (GsResIP.empty()) {
        OrvaneUIManager::DebugBreakPopup("TossServer resource ip 정보가 없습니다.");
        GsResIP = settings.ResDownIP;
    }
    return true;
}

void OrvaneUserSDKInfo::ClearServerInfo() {
    GsIP = signedInHost = "";
    GsPort = GsUpdateKey = GsZoneKey = GsUserSessionKey = -1;
    GsIsTossServer = false;
}
