#pragma once
#include "engine/Signal.h"
#include "engine/net/GSObject.h"

#include <memory>

class ServerClient;

/// An event of a connection, with named parameters.
struct ServerEvent {
    Ref<ServerClient> Client;
    GSObject Params;
};

struct LoginRequest {
    std::string User;
    std::string Password;
    std::string Zone;
    std::shared_ptr<GSObject> Data = std::make_shared<GSObject>();
};

/// A connection to a realtime server, which sends and receives on its own thread. Listeners are only called inside
/// ProcessEvents, and can do anything there: send, close, remove listeners, or destroy this client. ServerProtocol.md
/// describes the messages.
class ServerClient : public Mortal {
public:
    ServerClient(std::string platform, std::string version);
    ~ServerClient(); // ends the connection without an event

    /// Results in OnConnection. TLS is always on: the certificate must be valid for the host and signed by the
    /// TrustedAuthority.
    void Connect(const std::string& host, int port);
    /// Results in OnLogin or OnLoginError.
    void Login(const LoginRequest& request);
    /// Sends a command with its payload. Does nothing if not connected.
    void Send(std::string_view command, const std::shared_ptr<GSObject>& payload);
    /// Results in OnConnectionLost, unless the connection has already ended.
    void Disconnect();

    bool IsConnected() const { return connected; }
    /// Whether Connect, Login or Disconnect was called and its event hasn't fired yet.
    bool IsUnderWay() const { return underWay; }
    /// Issued by the server for this connection. Never log or store it, as it is used to encrypt the credentials.
    const std::string& SessionToken() const { return token; }

    /// Calls the listeners for everything that has happened since the last call. Call this once a frame.
    void ProcessEvents();
    int commandsSent = 0, commandsHeard = 0; // on the current connection
    /// Receiving pauses while this many bytes of messages are waiting for ProcessEvents.
    static constexpr size_t MostUnheard = 4 << 20;

    Signal<ServerEvent&> OnConnection;        // success (bool), error (text, only after a failure)
    Signal<ServerEvent&> OnConnectionLost;    // reason: unknown, manual, idle, kick or ban; error (text, if any)
    Signal<ServerEvent&> OnLogin;             // user (object), zone (text), data (object)
    Signal<ServerEvent&> OnLoginError;        // errorCode (short), errorMessage (text)
    Signal<ServerEvent&> OnExtensionResponse; // cmd (text), params (object): a reply or a push
    void RemoveAllListeners();

private:
    class Link;
    std::string platform, version;
    std::string token;
    bool connected = false, underWay = false;
    std::unique_ptr<Link> link;
};
