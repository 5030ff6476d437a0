#pragma once
#include "engine/net/ServerClient.h"
#include "ground/net/Protocol.h"

#include <deque>

/// Another player: a connection without a game client, which signs in, sends messages and records the replies. It
/// accepts the certificates that TrustedAuthority accepts. Functions that wait for the server throw a TimeOutError if
/// it doesn't answer.
///     Bot isa(server.Port(), "isa");
///     const auto list = isa.Ask(Protocol::REQUEST_GET_TITLE_LIST);
class Bot {
public:
    using Payload = std::shared_ptr<GSObject>;

    /// Signs in to the game: without a password as the guest `name`, otherwise to the account with the id `name`.
    Bot(int port, const std::string& name, const std::string& password = "");

    void Send(const Protocol* command, const Payload& payload = std::make_shared<GSObject>());
    /// Waits until `heard` contains a message with that command, then removes the oldest such message and returns it.
    Payload Await(const Protocol* command);
    Payload Ask(const Protocol* command, const Payload& payload = std::make_shared<GSObject>());
    /// Waits until the server has handled everything that this bot has sent, and `heard` contains all messages that the
    /// server sent before that.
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
    std::optional<std::string> refusal; // why the last login was refused; empty if it was accepted
};

/// For simulated players: runs the function, and returns false if it failed, for example on a lost connection. The
/// caller then removes the bot, and the world continues.
bool Manages(const std::function<void()>& deed);
