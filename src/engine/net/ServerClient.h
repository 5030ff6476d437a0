#pragma once
#include "engine/Signal.h"
#include "engine/net/GSObject.h"

#include <memory>

class ServerClient;

/// Something that happened on a connection, with its parameters by name.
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

/// A connection to a realtime server. Its input and output run on a thread of their own; what happens is told to the
/// listeners inside ProcessEvents only, where they may do anything: send, close, listen no more, destroy this client.
/// ServerProtocol.md describes what travels.
class ServerClient : public Mortal {
public:
    ServerClient(std::string platform, std::string version);
    ~ServerClient(); // ends the connection unheard

    /// Ends in OnConnection. TLS is always on: the certificate must be valid for the host and come from the
    /// TrustedAuthority.
    void Connect(const std::string& host, int port);
    /// Ends in OnLogin or OnLoginError.
    void Login(const LoginRequest& request);
    /// Sends a command with its payload. Does nothing while not connected.
    void Send(std::string_view command, const std::shared_ptr<GSObject>& payload);
    /// Ends in OnConnectionLost, unless the connection is gone already.
    void Disconnect();

    bool IsConnected() const { return connected; }
    /// Whether a connection, a login or a disconnection is still to end in its event.
    bool IsUnderWay() const { return underWay; }
    /// The text that the server issued for this connection. Never log or store it: it keys the credentials.
    const std::string& SessionToken() const { return token; }

    /// Tells the listeners what has happened since the last call; to be called once a frame.
    void ProcessEvents();
    int commandsSent = 0, commandsHeard = 0; // on this connection
    /// While so many bytes of messages wait for that, nothing more is taken from the server.
    static constexpr size_t MostUnheard = 4 << 20;

    Signal<ServerEvent&> OnConnection;        // success (bool), error (text, if it failed)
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
