#include "engine/net/ServerClient.h"

#include "engine/net/ServerProtocol.h"
#include "engine/net/TcpConnect.h"
#include "engine/net/TlsSocket.h"
#include "engine/net/TrustedAuthority.h"
#include "engine/net/Wake.h"

#include <deque>
#include <mutex>
#include <poll.h>
#include <thread>

using ServerProtocol::Kind;

/// One connection from start to end: its thread, and the data that this shares with the main thread.
class ServerClient::Link {
public:
    struct Happened {
        Signal<ServerEvent&> ServerClient::*signal;
        GSObject params;
        size_t bytes; // approximate size of the event's message
    };

    Link(std::string host, int port, const GSObject& hello)
        : host(std::move(host)), port(port), authority(TrustedAuthority::File()) {
        ServerProtocol::Append(outgoing, Kind::Hello, hello);
        thread = std::thread([this] { Run(); });
    }
    ~Link() {
        Close();
        thread.join();
    }

    void Send(Kind kind, const GSObject& body) {
        std::lock_guard guard(lock);
        if (outgoing.empty()) wake.Set();
        ServerProtocol::Append(outgoing, kind, body);
    }
    void Close() {
        closing = true;
        wake.Set();
    }

    size_t Waiting() {
        std::lock_guard guard(lock);
        return happened.size();
    }
    std::optional<Happened> Take() {
        std::lock_guard guard(lock);
        if (happened.empty()) return std::nullopt;
        auto first = std::move(happened.front());
        happened.pop_front();
        if (unheard.fetch_sub(first.bytes) >= MostUnheard) wake.Set();
        return first;
    }

    const std::string host;
    const int port;

private:
    void Tell(Signal<ServerEvent&> ServerClient::*signal, GSObject params) {
        std::lock_guard guard(lock);
        unheard += received;
        happened.push_back({signal, std::move(params), std::exchange(received, 0)});
    }
    bool Full() const { return unheard >= MostUnheard; }
    bool Receive(TlsSocket& socket) {
        const size_t before = reader.arrived.size();
        if (closing || Full() || !socket.Receive(reader.arrived)) return false;
        received += reader.arrived.size() - before;
        return true;
    }

    void Run() {
        GSObject end;
        end.PutString("reason", "unknown");
        try {
            Converse(end);
        } catch (const std::exception& fault) {
            const bool cutOff = dynamic_cast<const ConnectionLost*>(&fault) && reader.InsideFrame();
            end.PutString("error", cutOff ? "the connection ended inside a frame" : fault.what());
        }
        if (closing) end.PutString("reason", "manual");
        if (!welcomed && !closing) {
            end.PutBool("success", false);
            Tell(&ServerClient::OnConnection, std::move(end));
        } else {
            Tell(&ServerClient::OnConnectionLost, std::move(end));
        }
    }

    /// Communicates with the server until either side says goodbye.
    void Converse(GSObject& end) {
        const int connection = TcpConnect(host, port, wake);
        if (connection < 0) return;
        TlsSocket socket(connection, TlsSocket::ClientContext(authority), host);
        std::vector<uint8_t> sending;
        for (;;) {
            while (Receive(socket))
                while (auto message = reader.Next())
                    if (!Heard(*message, end)) return;
            const bool last = closing;
            {
                std::lock_guard guard(lock);
                sending.insert(sending.end(), outgoing.begin(), outgoing.end());
                outgoing.clear();
            }
            if (last && welcomed) {
                GSObject goodbye;
                goodbye.PutString("reason", "manual");
                ServerProtocol::Append(sending, Kind::Goodbye, goodbye);
            }
            socket.Send(sending);
            if (last) return socket.Finish();
            pollfd awaited[] = {socket.Awaited(), {wake.File(), POLLIN, 0}};
            // the main thread's Take() wakes this thread when there is space again
            if (Full()) awaited[0].events &= POLLOUT;
            // poll() then ignores the socket, so a broken connection doesn't wake the thread either
            if (!awaited[0].events) awaited[0].fd = -1;
            poll(awaited, 2, -1);
            wake.Clear();
        }
    }

    /// Handles a message; false if it was the last one.
    bool Heard(ServerProtocol::Message& message, GSObject& end) {
        if (welcomed == (message.kind == Kind::Welcome)) throw ServerProtocol::BadFrame("a message came out of turn");
        switch (message.kind) {
        case Kind::Welcome:
            welcomed = true;
            message.body.PutBool("success", true);
            Tell(&ServerClient::OnConnection, std::move(message.body));
            return true;
        case Kind::LoginDone: Tell(&ServerClient::OnLogin, std::move(message.body)); return true;
        case Kind::LoginRefused: Tell(&ServerClient::OnLoginError, std::move(message.body)); return true;
        case Kind::Extension: Tell(&ServerClient::OnExtensionResponse, std::move(message.body)); return true;
        case Kind::Goodbye:
            // "manual" means that the game itself ended the connection, so the server can't use it.
            if (const auto& reason = message.body.GetString("reason"); reason != "manual")
                end.PutString("reason", reason);
            return false;
        default: throw ServerProtocol::BadFrame("only clients send such a message");
        }
    }

    const std::string authority;
    Wake wake;
    std::atomic<bool> closing = false;
    ServerProtocol::Reader reader; // only used by the thread
    bool welcomed = false;         // only used by the thread
    size_t received = 0;           // only used by the thread: bytes since the last event
    std::atomic<size_t> unheard = 0;

    std::mutex lock; // guards the two below
    std::vector<uint8_t> outgoing;
    std::deque<Happened> happened;

    std::thread thread; // last, as it uses all other members
};

ServerClient::ServerClient(std::string platform, std::string version)
    : platform(std::move(platform)), version(std::move(version)) {}
ServerClient::~ServerClient() = default;

void ServerClient::Connect(const std::string& host, int port) {
    GSObject hello;
    hello.PutByte("version", ServerProtocol::Version);
    hello.PutString("platform", platform);
    hello.PutString("client", version);
    connected = false;
    underWay = true;
    commandsSent = commandsHeard = 0;
    link = std::make_unique<Link>(host, port, hello);
}

void ServerClient::Login(const LoginRequest& request) {
    if (!connected) return;
    underWay = true;
    GSObject body;
    body.PutString("user", request.User);
    body.PutString("password", request.Password);
    body.PutString("zone", request.Zone);
    body.PutGSObject("data", request.Data);
    link->Send(Kind::Login, body);
}

void ServerClient::Send(std::string_view command, const std::shared_ptr<GSObject>& payload) {
    if (!connected) return;
    GSObject body;
    body.PutString("cmd", std::string(command));
    body.PutGSObject("params", payload);
    commandsSent++;
    link->Send(Kind::Extension, body);
}

void ServerClient::Disconnect() {
    if (!link) return;
    underWay |= connected;
    link->Close();
}

void ServerClient::ProcessEvents() {
    const auto life = Life(this);
    // Messages that arrive during this loop wait for the next frame.
    for (size_t left = link ? link->Waiting() : 0; left > 0 && !life.Ended(); left--) {
        auto happened = link->Take();
        if (!happened) return; // a listener has started a new connection
        ServerEvent event{this, std::move(happened->params)};
        if (happened->signal == &ServerClient::OnConnection && event.Params.GetBool("success")) {
            connected = true;
            token = event.Params.GetString("token");
            event.Params = GSObject(); // without the token, as listeners may log the event
            event.Params.PutBool("success", true);
        } else if (happened->signal == &ServerClient::OnConnection ||
                   happened->signal == &ServerClient::OnConnectionLost) {
            connected = false;
            if (event.Params.ContainsKey("error"))
                PlatformLog::Warning("Connection to " + link->host + ":" + std::to_string(link->port) +
                                     " ended: " + event.Params.GetString("error"));
        }
        if (happened->signal == &ServerClient::OnExtensionResponse) commandsHeard++;
        else underWay = false;
        (this->*happened->signal)(event);
    }
}

void ServerClient::RemoveAllListeners() {
    for (auto* signal : {&OnConnection, &OnConnectionLost, &OnLogin, &OnLoginError, &OnExtensionResponse})
        signal->Clear();
}
