#pragma once
#include "engine/net/ServerClient.h"
#include "ground/net/Protocol.h"

#include <deque>

/// Another player: a bare connection that signs in, sends, and records what it is told. It trusts the run's
/// TrustedAuthority. What waits for the server throws a TimeOutError if nothing comes, or the line is cut.
///     Bot isa(server.Port(), "isa");
///     const auto list = isa.Ask(Protocol::REQUEST_GET_TITLE_LIST);
class Bot {
public:
    using Payload = std::shared_ptr<GSObject>;

    /// Signs in to the game as the guest of that name, or to the account of that id.
    Bot(int port, const std::string& name, const std::string& password = "");

    void Send(const Protocol* command, const Payload& payload = std::make_shared<GSObject>());
    /// Takes the oldest message of that command from the record, once there is one.
    Payload Await(const Protocol* command);
    Payload Ask(const Protocol* command, const Payload& payload = std::make_shared<GSObject>());
    /// Returns when the server has dealt with all that this one sent, and all that it said before is in the record.
    void Settle() { Ask(Protocol::REQUEST_PING); }

    struct Message {
        const Protocol* command;
        Payload payload;
    };
    std::deque<Message> heard;
    ServerClient client{"android", "bot"};

private:
    void Connect(int port);
    void LogIn(const LoginRequest& request);
    void Until(const std::string& what, const std::function<bool()>& done);
    std::optional<std::string> refusal; // of the last login; empty: let in
};

/// For the world's own players: whether one could do it. Who can't, as his line was cut, leaves, and the world goes on.
bool Manages(const std::function<void()>& deed);
