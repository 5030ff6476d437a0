#include "ground/net/SocketInfo.h"

#include "engine/Numbers.h"
#include "ground/core/CatchAndLog.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/core/util/AesEncrypter.h"
#include "ground/data/texts/cText.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/NonBlockingRequests.h"
#include "ground/net/Protocol.h"
#include "ground/net/SDKManager.h"
#include "ground/net/ServerPopupRequests.h"
#include "ground/net/SignInServices.h"
#include "ground/net/wire/GSObjectUtil.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"

using enum eNetworkConnectType;

static constexpr int SignedOutText = 260526, UnknownMessageText = 260542;

static Ref<NetworkManager> Net() { return NetworkManager::Instance(); }

SocketInfo::SocketInfo(std::string ip, int port, eSocketType socketType)
    : socketType(socketType), ip(std::move(ip)), port(port),
      serverClient("android", NetworkManager::OrvaneGameVersion()), netStateDesc(Net()->NetState()->Desc) {
    serverClient.OnConnection.Add(this, &SocketInfo::OnConnectionResultReceived);
    serverClient.OnConnectionLost.Add(this, &SocketInfo::OnDisconnectionResultReceived);
    serverClient.OnLogin.Add(this, &SocketInfo::OnLoginSuccessResultReceived);
    serverClient.OnLoginError.Add(this, &SocketInfo::OnLoginFailResultReceived);
    serverClient.OnExtensionResponse.Add(this, &SocketInfo::OnReceiveProtocol);
}

// Names for the log.

std::string SocketInfo::currentInfo() const { return netStateDesc + " [" + TextOf(socketType) + "]"; }

void SocketInfo::Note(const ClientResultCode* kind, const Protocol* step, std::string_view prefix) const {
    kind->Execute(Format("{0}[{1}] {2}", prefix, step->msgID(), currentInfo()));
}

const Protocol* SocketInfo::connectProtocol() const {
    return socketType == eSocketType::AUTH ? Protocol::CONNECT_AUTH : Protocol::CONNECT_GAME;
}
const Protocol* SocketInfo::loginProtocol() const {
    return socketType == eSocketType::AUTH ? Protocol::LOGIN_AUTH : Protocol::LOGIN_GAME;
}
const Protocol* SocketInfo::disconnectProtocol() const {
    return socketType == eSocketType::AUTH ? Protocol::DISCONNECT_AUTH : Protocol::DISCONNECT_GAME;
}

std::string SocketInfo::connectionFailText() const {
    Net()->curNetReachability = Device::NetworkReachability();
    const bool reachable = Net()->curNetReachability != Device::Reachability::NotReachable;
    switch (socketType) {
    case eSocketType::AUTH: return cText::GetText(reachable ? 260520 : 260518);
    case eSocketType::GAME: return cText::GetText(reachable ? 260521 : 260519);
    case eSocketType::NONE: break;
    }
    return "";
}

std::string SocketInfo::GetConnectionLostMsg(eClientDisconnectionReason reason) {
    switch (reason) {
    case eClientDisconnectionReason::NONE: return cText::GetText(260522);
    case eClientDisconnectionReason::BAN: return cText::GetText(260523);
    case eClientDisconnectionReason::IDLE: return cText::GetText(260524);
    case eClientDisconnectionReason::KICK: return cText::GetText(SignedOutText);
    case eClientDisconnectionReason::MANUAL: return "";
    case eClientDisconnectionReason::UNKNOWN: return cText::GetText(260527);
    }
    return cText::GetText(260525);
}

// Requests.

/// Runs `act` after a second, and from then on waits for a reply.
void SocketInfo::After(const Protocol* step, std::function<void()> act) {
    Note(ClientResultCode::REQUESTING, step);
    delayedSteps++;
    const auto begin = [this, step, act = std::move(act)] {
        delayedSteps--;
        Note(ClientResultCode::REQUESTING, step, " => ");
        Net()->AddResponseCheck(step, true);
        CatchAndLog("the connection", act); // a timer doesn't log exceptions, such as for an invalid session token
    };
    GlobalDispatchTimer::Instance()->PushTimerJob(begin, 1.0f, this);
}

void SocketInfo::Connect(std::function<void(bool)> callback) {
    After(connectProtocol(), [this, callback] {
        if (callback) onConnectionEvt.Add(nullptr, callback);
        serverClient.Connect(ip, port);
    });
}

void SocketInfo::Login(std::function<void(bool)> callback) {
    awaitsLogin = true;
    After(loginProtocol(), [this, callback] {
        if (callback) onLoginEvt.Add(nullptr, callback);
        serverClient.Login(loginRequest());
    });
}

void SocketInfo::Disconnect(std::function<void(bool)> callback) {
    After(disconnectProtocol(), [this, callback] {
        if (callback) onDisconnectionEvt.Add(nullptr, callback);
        if (isConnected()) return serverClient.Disconnect();
        // The connection was lost during that second, so no other event will report it.
        Net()->RemoveResponseCheck(disconnectProtocol());
        onDisconnectionEvt(true);
    });
}

LoginRequest SocketInfo::loginRequest() {
    const auto user = SDKManager::Instance()->UserSdkInfo();
    if (!user || socketType == eSocketType::NONE) return {};
    return socketType == eSocketType::GAME ? user->GetGameLoginRequest(*this) : user->GetAuthLoginRequest(*this);
}

void SocketInfo::RequestGameServerInfo(std::function<void(bool)> callback) {
    Note(ClientResultCode::REQUESTING, Protocol::LOGIN_SERVER_INFO);
    Net()->AddResponseCheck(Protocol::LOGIN_SERVER_INFO, true);
    if (!awaitsGameServerInfo) Protocol::LOGIN_SERVER_INFO->AddEvent(this, &SocketInfo::OnGameServerInfoReceived);
    awaitsGameServerInfo = true;
    if (callback) onReceivedGameServerInfo.Add(nullptr, callback);
}

/// Stops waiting for the game server's address. Returns false if it wasn't waiting.
bool SocketInfo::StopAwaitingGameServerInfo() {
    Protocol::LOGIN_SERVER_INFO->RemoveEvent(this, &SocketInfo::OnGameServerInfoReceived);
    Net()->RemoveResponseCheck(Protocol::LOGIN_SERVER_INFO);
    return std::exchange(awaitsGameServerInfo, false);
}

void SocketInfo::Send(const Protocol* protocol) {
    if (const auto payload = protocol->DequeuePayload()) serverClient.Send(protocol->Key, payload);
    if (protocol->type == Protocol::ReqRes || protocol->type == Protocol::ReqRes_N)
        Net()->AddResponseCheck(protocol, protocol->type == Protocol::ReqRes && !NonBlockingRequests::IsOn());
    protocol->CountRequest();
}

// Events.

void SocketInfo::OnConnectionResultReceived(ServerEvent& evt) {
    Net()->RemoveResponseCheck(connectProtocol());
    const bool result = GSCustom::GetValue<bool>(evt, GSCustom::CONNECTION::Key::SUCCESS);
    Note(result ? ClientResultCode::SUCCESS : ClientResultCode::FAIL, connectProtocol());
    if (!result) Net()->Execute_RestartApp(DEFAULT, connectionFailText());
    onConnectionEvt(result);
}

void SocketInfo::OnLoginSuccessResultReceived(ServerEvent& evt) {
    awaitsLogin = false;
    Net()->RemoveResponseCheck(loginProtocol());
    Note(ClientResultCode::SUCCESS, loginProtocol());
    evt.Params.PutBool(GSCustom::LOGIN::Key::SUCCESS, true);
    onLoginEvt(true);
}

/// Tells the player why the login failed, with a button to the store, the community page or the title.
static void ExplainRefusal(const ResultCode* code) {
    const auto restart = [] { Net()->Execute_RestartApp(DEFAULT); };
    const auto leaveFor = [](std::string page) {
        return [page] {
            Device::OpenUrl(page);
            Net()->Execute_QuitApp(3);
        };
    };
    if (code == ResultCode::CREATE_ACCOUNT_IMPOSSIBLE) Debugs::Log("계정 생성이 불가능한 서버입니다.");
    if (code == ResultCode::BAD_PASS_ACCOUNT) {
        Debugs::Log("계정 패스워드가 다릅니다.");
        SignOutOfProviders(true);
        OrvaneUserSDKInfo::ClearLoginInfo();
    }
    // A login that worked before is refused if the account has signed in elsewhere since. The player may not have seen
    // a message about that, because the device was asleep or the channel was just changing.
    const bool wasShownOut = code == ResultCode::LOGIN_AUTH_FAIL && *NetworkManager::NETWORK_CONNECT_TYPE != DEFAULT;
    const std::string message = cText::GetText(wasShownOut ? SignedOutText : code->msgID());
    const OrvaneServerInfo& server = Net()->orvaneServerInfo;
    if (code == ResultCode::APPVERSION_FAIL) Net()->Execute_ErrorPopup(message, leaveFor(server.storeURL()), restart);
    else if (code == ResultCode::SERVER_IS_BUSY)
        Net()->Execute_ErrorPopup(message, leaveFor(server.communityURL()), restart);
    else Net()->Execute_ErrorPopup(message, restart, {});
}

void SocketInfo::OnLoginFailResultReceived(ServerEvent& evt) {
    awaitsLogin = false;
    Net()->RemoveResponseCheck(loginProtocol());
    const bool awaited = StopAwaitingGameServerInfo();
    const auto [code, arguments] = GSCustom::GetLoginResultCode(evt);
    ClientResultCode::FAIL->Execute("[" + TextOf(loginProtocol()->msgID()) + "] " + currentInfo() + " : " +
                                    TextOf(code->msgID()));
    if (code == ResultCode::DUPLICATION_LOGIN) { // the server has ended the other login by now
        if (awaited) RequestGameServerInfo();
        return Login();
    }
    if (code == ResultCode::AUTH_WAITING) return WaitInQueue(arguments);
    if (code == ResultCode::SERVER_IS_BUSY && !arguments.empty()) {
        // Each edition has only one page, used both for its social network and as its website.
        const std::string page = Net()->orvaneServerInfo.communityURL();
        const auto notice = std::make_shared<GemePopup_ServerMaintenanceNotice>(
            arguments[0], page, page, [] { Net()->Execute_RestartApp(DEFAULT); });
        OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_SERVER_MAINTENANCE, notice);
        return Net()->SetNetState(NetworkStateType::None);
    }
    ExplainRefusal(code);
    onLoginEvt(false);
}

/// The refusal contains the position in the queue, the number of waiting players, and the seconds until the next try.
void SocketInfo::WaitInQueue(const std::vector<std::string>& arguments) {
    int64_t waitingCode = 0;
    int waitingCount = 0, seconds = 0;
    if (arguments.size() > 0) TryParse(arguments[0], waitingCode);
    if (arguments.size() > 1) TryParse(arguments[1], waitingCount);
    const bool timed = arguments.size() > 2 && TryParse(arguments[2], seconds);

    const auto user = SDKManager::Instance()->UserSdkInfo();
    user->waitingCode = waitingCode;
    user->waitingTime = timed ? seconds + 1 : 0;
    const auto cancel = [] {
        if (const auto user = SDKManager::Instance()->UserSdkInfo()) user->waitingCode = user->waitingTime = -1;
        Net()->Execute_RestartApp(DEFAULT);
    };
    auto popup = std::make_shared<GamePopup_AuthServerWaiting>(waitingCode, waitingCount, user->waitingTime, cancel);
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_AUTH_SERVER_WAITING, popup, UIPriorType::high, true);
    Net()->SetNetState(NetworkStateType::Auth_ServerWaiting);
}

/// Saves what the authentication server pushed, and returns which providers are linked (see RestoreProviders), or
/// nothing if the push is unusable.
static std::optional<int> SaveGameServerInfo(const std::shared_ptr<GSObject>& gsObj) try {
    const auto user = SDKManager::Instance()->UserSdkInfo();
    if (!user || !user->SaveServerInfo(gsObj, true)) return std::nullopt;
    user->SaveLoginInfo(GSObjectUtil::GetString(gsObj, "4"), GSObjectUtil::GetString(gsObj, "5"));
    return gsObj->GetInt("6");
} catch (const std::exception& fault) {
    Debugs::LogException(fault);
    return std::nullopt;
}

void SocketInfo::OnGameServerInfoReceived(bool isSuccess, const std::shared_ptr<GSObject>& gsObj, const ResultCode*) {
    StopAwaitingGameServerInfo();
    // Copied, as this connection may be gone when the providers reply.
    const evtDelegate received = onReceivedGameServerInfo;
    const auto index = isSuccess ? SaveGameServerInfo(gsObj) : std::nullopt;
    Note(index ? ClientResultCode::SUCCESS : ClientResultCode::FAIL, Protocol::LOGIN_SERVER_INFO);
    if (index) return RestoreProviders(*index, [received] { received(true); });
    if (isSuccess) Net()->Execute_RestartApp(DEFAULT, connectionFailText()); // otherwise the result code decides
    received(false);
}

void SocketInfo::OnReceiveProtocol(ServerEvent& evt) {
    if (const Protocol* protocol = GSCustom::GetReceiveProtocol(evt))
        return Net()->RecvProtocol(protocol, GSCustom::GetReceiveData(evt));
    const eOrvaneServerType server = Net()->orvaneServerInfo.serverType;
    if (server == eOrvaneServerType::DEV || server == eOrvaneServerType::TW_TEST)
        Net()->Execute_RestartApp(RECONNECT, cText::GetText(UnknownMessageText));
}

void SocketInfo::OnDisconnectionResultReceived(ServerEvent& evt) {
    const eClientDisconnectionReason reason = GSCustom::GetDisconnectionReason(evt);
    Net()->RemoveResponseCheck(disconnectProtocol());
    serverClient.RemoveAllListeners();
    if (awaitsLogin) Net()->RemoveResponseCheck(loginProtocol());
    const bool signingIn = StopAwaitingGameServerInfo() || awaitsLogin;
    Net()->socketInfoDatas.Remove(&serverClient);

    const Protocol* step = disconnectProtocol();
    const std::string name = Engine::IsDevelopment() ? std::string(step->Key) : TextOf(step->msgID());
    const std::string log = Format("[{0}] {1} : {2} : {3}", name, currentInfo(), reason, Net()->NetState()->Desc);
    const std::string message = GetConnectionLostMsg(reason);
    const bool signedIn = Net()->NetState() != NetworkStateType::None;
    switch (reason) {
    case eClientDisconnectionReason::NONE:
    case eClientDisconnectionReason::BAN:
    case eClientDisconnectionReason::KICK:
        ClientResultCode::WARNING->Execute(log);
        if (signedIn) Net()->Execute_RestartApp(DEFAULT, message);
        return onDisconnectionEvt(false);
    case eClientDisconnectionReason::MANUAL: ClientResultCode::SUCCESS->Execute(log); return onDisconnectionEvt(true);
    default: {
        ClientResultCode::FAIL->Execute(log);
        const eNetworkConnectType last = *NetworkManager::NETWORK_CONNECT_TYPE;
        const bool changesServer = last == SERVER_CHANGE || last == SERVER_CHANGE_MOVE;
        if (signedIn && !changesServer && socketType != eSocketType::AUTH)
            Net()->Execute_RestartApp(RECONNECT, message);
        else if (signedIn && signingIn) // nothing else would end the waiting
            Net()->Execute_RestartApp(DEFAULT, message);
        return onDisconnectionEvt(true);
    }
    }
}

// Credentials.

static std::shared_ptr<ByteArray> Encrypt(const AesEncrypter& cipher, const std::string& text) {
    return std::make_shared<ByteArray>(cipher.encrypt(BytesOf(text)));
}

std::shared_ptr<ByteArray> SocketInfo::GetEncrypt(const std::string& s) const {
    return Encrypt(AesEncrypter(serverClient.SessionToken()), s);
}
std::string SocketInfo::GetDecrypt(const std::shared_ptr<ByteArray>& bytes) const {
    return TextFrom(AesEncrypter(serverClient.SessionToken()).decrypt(bytes->Bytes));
}

std::shared_ptr<ByteArray> SocketInfo::GetEncrypterWithKeyIv(const std::string& s) {
    const auto net = Net();
    if (net->AES_KEY().empty() || net->AES_IV().empty()) return nullptr;
    return Encrypt(AesEncrypter(net->AES_KEY(), net->AES_IV()), s);
}
std::string SocketInfo::GetEncrypterWithKeyIvToBase64(const std::string& s) {
    const auto encrypted = GetEncrypterWithKeyIv(s);
    return encrypted ? Crypto::ToBase64(encrypted->Bytes) : "";
}
