#pragma once
#include "engine/net/ServerClient.h"
#include "ground/core/NamedEnum.h"
#include "ground/net/ClientResultCode.h"
#include "ground/net/wire/GSCustom.h"

struct Protocol;

NAMED_ENUM(eSocketType, int, NONE = 0, AUTH = 1, GAME = 2)

/// One connection to one server, from start to end. After it is lost it gets no more events, and the next attempt
/// creates a new one. NetworkManager's socketInfoDatas owns it, so keep only a Ref.
class SocketInfo : public Mortal {
public:
    SocketInfo(std::string ip, int port, eSocketType socketType);

    const eSocketType socketType;
    const std::string ip;
    const int port;
    ServerClient serverClient;
    bool isConnected() const { return serverClient.IsConnected(); }
    // If the client sent a command before the login, the server would end the connection.
    bool takesCommands() const { return isConnected() && !awaitsLogin; }

    // These functions act one second after the call. The callback gets the result, stays registered for later results
    // of the same kind, and ends with this object.
    using evtDelegate = Signal<bool>;
    void Connect(std::function<void(bool)> callback = {});
    void Login(std::function<void(bool)> callback = {});
    void Disconnect(std::function<void(bool)> callback = {});
    bool isAboutToAct() const { return delayedSteps > 0; } // true during this second of waiting
    /// Waits for the game server's address, which the authentication server sends after a login.
    void RequestGameServerInfo(std::function<void(bool)> callback = {});
    /// Sends the oldest queued payload of a command.
    void Send(const Protocol* protocol);

    // Encrypt and decrypt credentials with this connection's own key.
    std::shared_ptr<ByteArray> GetEncrypt(const std::string& s) const;
    std::string GetDecrypt(const std::shared_ptr<ByteArray>& bytes) const;
    // Encrypt with the key of the game's data. Return null or an empty text until the server has sent the key.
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

    const std::string netStateDesc; // the state that created this connection, for the log
    evtDelegate onConnectionEvt, onDisconnectionEvt, onLoginEvt, onReceivedGameServerInfo;
    int delayedSteps = 0;
    bool awaitsLogin = false, awaitsGameServerInfo = false;
};
