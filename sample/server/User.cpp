#include "sample/server/User.h"

#include "engine/Crypto.h"
#include "engine/Log.h"

using ServerProtocol::Kind;

static std::map<const Protocol*, Answer>& Answers() {
    static std::map<const Protocol*, Answer> answers;
    return answers;
}
CommandAnswer::CommandAnswer(const Protocol* command, Answer answer) { Answers()[command] = std::move(answer); }
const std::map<const Protocol*, Answer>& CommandAnswer::All() { return Answers(); }

World::World() : answers(CommandAnswer::All()) {}
World::~World() = default;

User::User(World& world, TlsSocket::Context context, int socket)
    : world(world), token(Crypto::ToHex(Crypto::RandomBytes(16))), socket(socket, context) {}

void User::Say(Kind kind, const GSObject& body) { ServerProtocol::Append(sending, kind, body); }

void User::Send(const Protocol* command, const std::shared_ptr<GSObject>& payload) {
    GSObject body;
    body.PutString("cmd", std::string(command->Key));
    body.PutGSObject("params", payload);
    Say(Kind::Extension, body);
}

void User::ShowOut(const std::string& reason) {
    GSObject body;
    body.PutString("reason", reason);
    Say(Kind::Goodbye, body);
    leaving = true;
    account = nullptr;
}

void User::Hear(const ServerProtocol::Message& message) {
    if (leaving) return;
    if (greeted == (message.kind == Kind::Hello)) throw ServerProtocol::BadFrame("a message came out of turn");
    switch (message.kind) {
        case Kind::Hello: {
            greeted = true;
            GSObject body;
            body.PutString("token", token);
            return Say(Kind::Welcome, body);
        }
        case Kind::Login: return LogIn(message.body);
        case Kind::Extension:
            if (!account) throw ServerProtocol::BadFrame("a command came before the login");
            return Execute(message.body.GetString("cmd"), *message.body.GetGSObject("params"));
        case Kind::Goodbye: throw ConnectionLost("The client said goodbye");
        default: throw ServerProtocol::BadFrame("only servers send such a message");
    }
}

void User::Execute(const std::string& key, const GSObject& request) {
    const Protocol* command = Protocol::GetByKey(key);
    if (!command) return;
    auto reply = std::make_shared<GSObject>();
    try {
        const auto answer = world.answers.find(command);
        if (answer == world.answers.end()) throw Refused{ResultCode::NOT_USED_COMMAND};
        answer->second(*this, request, *reply);
    } catch (const NoAnswer&) {
        return;
    } catch (const Refused& refused) {
        reply = std::make_shared<GSObject>();
        reply->PutByte("0", refused.code->Key);
    } catch (const std::exception& fault) {
        PlatformLog::Error("Server: command " + key + " failed: " + fault.what());
        reply = std::make_shared<GSObject>();
        reply->PutByte("0", ResultCode::FAIL->Key);
    }
    if (command->type == Protocol::ReqRes || command->type == Protocol::ReqRes_N) Send(command, reply);
}
