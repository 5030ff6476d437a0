#include "sample/server/User.h"

#include "engine/Crypto.h"
#include "engine/Errors.h"
#include "engine/Log.h"

using ServerProtocol::Kind;

static std::map<const Protocol*, Answer>& Answers() {
    static std::map<const Protocol*, Answer> answers;
    return answers;
}
CommandAnswer::CommandAnswer(const Protocol* command, Answer answer) {
    if (!Answers().emplace(command, std::move(answer)).second)
        throw KeyError("the command " + std::string(command->Key) + " is answered twice");
}
const std::map<const Protocol*, Answer>& CommandAnswer::All() { return Answers(); }

static std::vector<void (*)(User&)>& Hooks(UserHook::Moment moment) {
    static std::vector<void (*)(User&)> hooks[2];
    return hooks[moment];
}
UserHook::UserHook(Moment moment, void (*function)(User&)) { Hooks(moment).push_back(function); }
void UserHook::Run(Moment moment, User& user) {
    for (const auto hook : Hooks(moment)) try {
            hook(user);
        } catch (...) {
            PlatformLog::CurrentException("Server: entering or leaving");
        }
}

static std::vector<void (*)(World&)>& WakeHooks() {
    static std::vector<void (*)(World&)> hooks;
    return hooks;
}
WakeHook::WakeHook(void (*function)(World&)) { WakeHooks().push_back(function); }
void WakeHook::Run(World& world) {
    for (const auto hook : WakeHooks()) try {
            hook(world);
        } catch (...) {
            PlatformLog::CurrentException("Server: resuming the saved world");
        }
}

User::User(World& world, TlsSocket::Context context, int socket)
    : world(world), token(Crypto::ToHex(Crypto::RandomBytes(16))), socket(std::in_place, socket, context) {}
User::User(World& world) : world(world) {}

void User::Say(Kind kind, const GSObject& body) { ServerProtocol::Append(sending, kind, body); }

void User::Send(const Protocol* command, const std::shared_ptr<GSObject>& payload) {
    GSObject body;
    body.PutString("cmd", std::string(command->Key));
    body.PutGSObject("params", payload);
    commandsSent++;
    Say(Kind::Extension, body);
}

void User::ShowOut(const std::string& reason) {
    GSObject body;
    body.PutString("reason", reason);
    Say(Kind::Goodbye, body);
    leaving = true;
    Leave();
}

void User::Leave() {
    if (std::exchange(inGame, false)) UserHook::Run(UserHook::Leave, *this);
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
        commandsHeard++;
        if (lags) return delayed.push_back(message.body);
        return Execute(message.body.GetString("cmd"), Request(*message.body.GetGSObject("params")));
    case Kind::Goodbye: throw ConnectionLost("The client said goodbye");
    default: throw ServerProtocol::BadFrame("only servers send such a message");
    }
}

void User::CatchUp() {
    lags = false;
    for (const GSObject& each : std::exchange(delayed, {}))
        if (account) Execute(each.GetString("cmd"), Request(*each.GetGSObject("params")));
}

/// Other players may receive the texts that a player sends.
static bool HasLongText(const GSObject::Entry& entry) {
    constexpr size_t longest = 8192; // enough for a store's receipt; nobody types that much
    return entry.second.Is<std::string>() && entry.second.GetString().size() > longest;
}

void User::Execute(const std::string& key, const Request& request) {
    afterReply.clear();
    const Protocol* command = Protocol::GetByKey(key);
    if (!command) return;
    auto reply = std::make_shared<GSObject>();
    const auto refuse = [&](const ResultCode* code) {
        afterReply.clear();
        reply = std::make_shared<GSObject>();
        reply->PutByte("0", code->Key);
    };
    try {
        const auto answer = world.answers.find(command);
        if (answer == world.answers.end()) throw Refused{ResultCode::NOT_USED_COMMAND};
        if (std::ranges::any_of(request, HasLongText)) throw Refused{ResultCode::NOT_VALUE};
        answer->second(*this, request, *reply);
    } catch (const NoAnswer&) {
        reply = nullptr;
    } catch (const Refused& refused) {
        refuse(refused.code);
    } catch (const std::exception& fault) {
        PlatformLog::Error("Server: command " + key + " failed: " + fault.what());
        refuse(ResultCode::FAIL);
    }
    if (reply && (command->type == Protocol::ReqRes || command->type == Protocol::ReqRes_N)) Send(command, reply);
    for (const auto& function : std::exchange(afterReply, {})) try {
            function();
        } catch (...) { // the reply was already sent
            PlatformLog::CurrentException("Server: after command " + key);
        }
}
