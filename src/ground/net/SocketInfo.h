#pragma once
#include "engine/net/ServerClient.h"
#include "ground/core/NamedEnum.h"
#include "ground/net/ClientResultCode.h"
#include "ground/net/wire/GSCustom.h"

struct Protocol;

NAMED_ENUM(eSocketType, int, NONE = 0, AUTH = 1, GAME = 2)

/// One connection to one server, from its first step to its end. Once it is lost it hears nothing more; the next
/// attempt makes a new one. It lives in NetworkManager's socketInfoDatas: keep a Ref to it.
class SocketInfo : public Mortal {
public:
    SocketInfo(std::string ip, int port, eSocketType socketType);

    const eSocketType socketType;
    const std::string ip;
    const int port;
    ServerClient serverClient;
    bool isConnected() const { return serverClient.IsConnected(); }
    bool takesCommands() const { return isConnected() && !awaitsLogin; } // a server ends a connection over an early one

    // Each acts a second after the call. The callback gets the result; it stays for later results of the same kind, and
    // ends with this.
    using evtDelegate = Signal<bool>;
    void Connect(std::function<void(bool)> callback = {});
    void Login(std::function<void(bool)> callback = {});
    void Disconnect(std::function<void(bool)> callback = {});
    bool isAboutToAct() const { return delayedSteps > 0; } // such a second is running
    /// Waits for the game server's address, which the authentication server pushes after a login.
    void RequestGameServerInfo(std::function<void(bool)> callback = {});
    /// Sends the oldest payload of a command.
    void Send(const Protocol* protocol);

    // Texts under this connection's own key, for credentials.
    std::shared_ptr<ByteArray> GetEncrypt(const std::string& s) const;
    std::string GetDecrypt(const std::shared_ptr<ByteArray>& bytes) const;
    // Texts under the game data's key; null and empty before the server has sent it.
    static std::shared_ptr<ByteArray> GetEncrypterWithKeyIv(const std::string& s);
    static std::string GetEncrypterWithKeyIvToBase64(const std::string& s);

    static std::string GetConnectionLostMsg(eClientDisconnectionReason reason);
    std::string connectionFailText() const;

private:
    void After(const Protocol* step, std::function<void()> act);
    void Note(const ClientResultCode* kind, const Protocol* step, std::string_view prefix = {}) const;
    std::string currentInfo() const;
    const Protocol* connectProtocol() const;
    const Protocol* loginProtocol() const;
    const Protocol* disconnectProtocol() const;
    LoginRequest loginRequest();

    void OnConnectionResultReceived(ServerEvent& evt);
    void OnDisconnectionResultReceived(ServerEvent& evt);
    void OnLoginSuccessResultReceived(ServerEvent& evt);
    void OnLoginFailResultReceived(ServerEvent& evt);
    void OnReceiveProtocol(ServerEvent& evt);
    void OnGameServerInfoReceived(bool isSuccess, const std::shared_ptr<GSObject>& gsObj, const ResultCode*);
    bool StopAwaitingGameServerInfo();
    void WaitInQueue(const std::vector<std::string>& arguments);

    const std::string netStateDesc; // of the state that made it, for the log
    evtDelegate onConnectionEvt, onDisconnectionEvt, onLoginEvt, onReceivedGameServerInfo;
    int delayedSteps = 0;
    bool awaitsLogin = false, awaitsGameServerInfo = false;
};
