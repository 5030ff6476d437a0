#include "engine/BigEndian.h"
#include "engine/Crypto.h"
#include "engine/Text.h"
#include "ground/core/util/AesEncrypter.h"
#include "sample/server/LoginRedirect.h"
#include "sample/server/User.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/account/OtherLogins.h"

std::string RefusalText(const ResultCode* code, std::initializer_list<std::string> arguments) {
    std::string text = std::to_string(code->Key);
    for (const std::string& argument : arguments) text += "," + argument;
    return text;
}

std::shared_ptr<GSObject> NextServer::ToGSObject() const {
    auto object = std::make_shared<GSObject>();
    object->PutString("1", address);
    object->PutInt("2", port);
    object->PutString("c", resourceAddress);
    object->PutString("a", assetVersion);
    object->PutInt("3", updateKey);
    object->PutInt("4", zoneKey);
    return object;
}

namespace {

using enum ePlatformType;

/// The ids of the guests' accounts, by device id.
struct GuestAccounts {
    std::map<std::string, std::string> ofDevice;
};

struct LoginRefused {
    std::string text;
};
[[noreturn]] void Refuse(const ResultCode* code, std::initializer_list<std::string> arguments = {}) {
    throw LoginRefused{RefusalText(code, arguments)};
}

std::string Decrypt(const User& user, const std::shared_ptr<ByteArray>& text) {
    return TextFrom(AesEncrypter(user.token).decrypt(text->Bytes));
}

Account& Known(World& world, const std::string& id, const std::string& password) {
    const auto found = world.accounts.find(id);
    if (found == world.accounts.end()) Refuse(ResultCode::BAD_ACCOUNT_NAME);
    if (found->second.password.empty() || found->second.password != password) Refuse(ResultCode::BAD_PASS_ACCOUNT);
    return found->second;
}

std::string NewGuestsId() { return "guest-" + Crypto::ToHex(Crypto::RandomBytes(5)); }

/// If the server crashed before it saved a guest's account, the guest's phone still knows the account. It is then
/// created again, without characters.
Account& ByPassword(World& world, const std::string& id, const std::string& password) {
    const bool wasGivenHere = id.starts_with("guest-") && id.size() == NewGuestsId().size() && !password.empty();
    if (wasGivenHere && !world.accounts.contains(id)) world.PlayersAccount(id).password = password;
    return Known(world, id, password);
}

/// The authentication server identifies players by id and password, by the token of another service, or by device.
Account& Authenticate(User& user, const GSObject& login) {
    World& world = user.world;
    const std::string& id = login.GetString("user");
    const GSObject& data = *login.GetGSObject("data");
    const ePlatformType kind{data.GetByte("4")};
    if (world.queue > 0) {
        const int ahead = world.queue--;
        Refuse(ResultCode::AUTH_WAITING, {"1001", std::to_string(ahead), "1"});
    }
    const auto text = [&](const char* key) { return data.ContainsKey(key) ? data.GetString(key) : ""; };
    const auto secret = [&](const char* key) {
        return data.ContainsKey(key) ? Decrypt(user, data.GetByteArray(key)) : "";
    };
    OtherLogins& others = world.Of<OtherLogins>();
    switch (kind) {
        case INPUT_LOGIN: return ByPassword(world, id, login.GetString("password"));
        case GUEST_INPUT: return ByPassword(world, id, secret("8"));
        case EMAIL: return others.Open(world, secret("7"), secret("8"));
        // typed by the player, perhaps in lower case
        case GUEST_MIGRATE: return others.Open(world, Text::ToUpper(secret("7")), secret("8"));
        case LINE: return others.OpenByToken(world, kind, secret("11"));
        case FACE_BOOK: return others.OpenByToken(world, kind, text("11"));
        case GOOGLE_PLAY: return others.OpenByToken(world, kind, text("5"));
        case POLL_WORTH: return others.OpenByToken(world, kind, text("14"));
        case GAME_CENTER: case TWITTER: Refuse(ResultCode::LOGIN_AUTH_FAIL);
        default: break;
    }
    // Others may learn an account's id, but guests prove who they are with nothing but their device id. So the account
    // gets a different id, which the phone saves. A guest who signs in without it has given up the old characters.
    std::string& own = world.Of<GuestAccounts>().ofDevice[id];
    const auto before = world.accounts.find(own);
    if (before == world.accounts.end() || !before->second.Of<Belongings>().characters.empty())
        own = NewGuestsId();
    return world.PlayersAccount(own);
}

/// The game server requires the account's password, and the session key from the authentication server. Players who
/// switch channels send the key in "2" instead of "12".
Account& Enter(User& user, const GSObject& login) {
    World& world = user.world;
    const GSObject& data = *login.GetGSObject("data");
    Account& account = Known(world, login.GetString("user"), login.GetString("password"));
    if (Decrypt(user, data.GetByteArray("1")) != account.password) Refuse(ResultCode::BAD_PASS_ACCOUNT);
    const int key = data.GetInt("12");
    if ((key == -1 ? data.GetInt("2") : key) != account.sessionKey) Refuse(ResultCode::LOGIN_AUTH_FAIL);
    for (User& other : world.users)
        if (other.account == &account && other.inGame) {
            other.ShowOut("kick");
            Refuse(ResultCode::DUPLICATION_LOGIN);
        }
    return account;
}

std::shared_ptr<GSObject> ServerInfo(World& world, const Account& account) {
    auto info = std::make_shared<GSObject>();
    info->PutGSObject("1", world.nextServer.ToGSObject());
    info->PutByte("2", std::exchange(world.Of<LoginRedirect>().isDue, false) || world.nextServer.isAuthServer);
    info->PutInt("3", account.sessionKey);
    info->PutString("4", account.id);
    info->PutString("5", account.password);
    info->PutInt("6", world.Of<OtherLogins>().LinkNumber(account));
    return info;
}

} // namespace

void RefuseLogin(const ResultCode* code) { Refuse(code); }

void User::LogIn(const GSObject& login) {
    const bool toGame = login.GetString("zone") != "orvane_auth";
    Leave();
    try {
        if (!world.refusals.empty()) {
            LoginRefused next{world.refusals.front()};
            world.refusals.pop_front();
            throw next;
        }
        account = toGame ? &Enter(*this, login) : &Authenticate(*this, login);
    } catch (const LoginRefused& refused) {
        GSObject body;
        body.PutShort("errorCode", 2);
        body.PutString("errorMessage", refused.text);
        return Say(ServerProtocol::Kind::LoginRefused, body);
    }
    inGame = toGame;
    if (!toGame) {
        account->sessionKey = BigEndian::Read<int32_t>(Crypto::RandomBytes(4).data()) & 0x7fffffff;
        account->isSentOver = false;
    }

    auto who = std::make_shared<GSObject>();
    who->PutInt("id", account->sessionKey);
    who->PutString("name", account->id);
    GSObject body;
    body.PutGSObject("user", who);
    body.PutString("zone", login.GetString("zone"));
    body.PutGSObject("data", std::make_shared<GSObject>());
    Say(ServerProtocol::Kind::LoginDone, body);
    if (toGame) UserHook::Run(UserHook::Enter, *this);
    else Send(Protocol::LOGIN_SERVER_INFO, ServerInfo(world, *account));
}

COMMAND(REQUEST_PING) {}
