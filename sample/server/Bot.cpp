#include "sample/server/Bot.h"

#include "engine/Crypto.h"
#include "engine/Errors.h"
#include "engine/Log.h"
#include "ground/core/ValueSets.h"
#include "ground/core/util/AesEncrypter.h"
#include "sample/files/PollTimeout.h"

/// Guests are identified only by their device id, and players know the bots' names. So the device id also contains a
/// random number.
static std::string DeviceOf(const std::string& name) {
    static const std::string ofThisRun = Crypto::ToHex(Crypto::RandomBytes(16));
    return name + ofThisRun;
}

Bot::Bot(int port, const std::string& name, const std::string& password) {
    client.OnLogin.Add(nullptr, [this](ServerEvent&) { refusal = ""; });
    client.OnLoginError.Add(nullptr, [this](ServerEvent& event) { refusal = event.Params.GetString("errorMessage"); });
    client.OnExtensionResponse.Add(nullptr, [this](ServerEvent& event) {
        heard.push_back({Protocol::GetByKey(event.Params.GetString("cmd")), event.Params.GetGSObject("params")});
    });

    Connect(port);
    const bool isGuest = password.empty();
    LoginRequest asSomeone{isGuest ? DeviceOf(name) : name, password, "orvane_auth"};
    asSomeone.Data->PutByte("4", isGuest ? 99 : static_cast<uint8_t>(ePlatformType::INPUT_LOGIN));
    LogIn(asSomeone);
    const Payload ticket = Await(Protocol::LOGIN_SERVER_INFO);

    Connect(port);
    LoginRequest toGame{ticket->GetString("4"), ticket->GetString("5"), "orvane1"};
    const AesEncrypter cipher(client.SessionToken());
    toGame.Data->PutByteArray("1", std::make_shared<ByteArray>(cipher.encrypt(BytesOf(toGame.Password))));
    toGame.Data->PutInt("12", ticket->GetInt("3"));
    LogIn(toGame);
}

void Bot::Connect(int port) {
    client.Connect("127.0.0.1", port);
    Until("the connection", [this] { return client.IsConnected(); });
}

void Bot::LogIn(const LoginRequest& request) {
    refusal.reset();
    client.Login(request);
    Until("the login", [this] { return refusal.has_value(); });
    if (!refusal->empty()) throw std::runtime_error("the bot's login is refused: " + *refusal);
}

void Bot::Send(const Protocol* command, const Payload& payload) { client.Send(command->Key, payload); }

Bot::Payload Bot::Await(const Protocol* command) {
    const auto oldest = [&] { return std::ranges::find(heard, command, &Message::command); };
    Until("the command " + std::string(command->Key), [&] { return oldest() != heard.end(); });
    const Payload payload = oldest()->payload;
    heard.erase(oldest());
    return payload;
}

Bot::Payload Bot::Ask(const Protocol* command, const Payload& payload) {
    Send(command, payload);
    return Await(command);
}

void Bot::Until(const std::string& what, const std::function<bool()>& done) {
    PollTimeout timeout(20);
    for (; !done(); client.ProcessEvents()) {
        const bool isCutOff = !client.IsConnected() && !client.IsUnderWay();
        if (isCutOff || timeout.IsOver()) throw TimeOutError("the bot waited in vain for " + what);
        timeout.Nap();
    }
}

bool Manages(const std::function<void()>& deed) try {
    deed();
    return true;
} catch (const std::exception& trouble) {
    PlatformLog::Warning(std::string("Server: a bot leaves: ") + trouble.what());
    return false;
}
