#include "sample/server/account/OtherLogins.h"

#include "engine/Crypto.h"
#include "ground/core/util/AesEncrypter.h"
#include "sample/server/User.h"
#include "sample/services/SampleAccounts.h"
#include "user/services/SocialNetworkManager.h"

Account& OtherLogins::Open(World& world, const std::string& name, const std::string& password) {
    const auto found = byName.find(name);
    if (found == byName.end()) RefuseLogin(ResultCode::NOT_EXIST_EMAIL_ACCOUNT);
    if (found->second.password != password) RefuseLogin(ResultCode::BAD_PASS_ACCOUNT);
    const std::string& id = found->second.accountId;
    return world.PlayersAccount(id);
}

/// The address of the external account; empty if the token isn't of that kind.
static std::string AddressOf(ePlatformType kind, const std::string& token) {
    using enum ePlatformType;
    const std::pair<ePlatformType, const char*> services[] = {
        {LINE, "messenger"}, {FACE_BOOK, "social"}, {GOOGLE_PLAY, "games"}, {POLL_WORTH, "publisher"}};
    const auto service = std::ranges::find(services, kind, &std::pair<ePlatformType, const char*>::first);
    return service == std::end(services) ? "" : AddressOfToken(service->second, token);
}

Account& OtherLogins::OpenByToken(World& world, ePlatformType kind, const std::string& token) {
    const std::string address = AddressOf(kind, token);
    if (address.empty()) RefuseLogin(ResultCode::LOGIN_AUTH_FAIL);
    std::string& id = outside[{kind, address}];
    if (id.empty()) id = "of-" + Crypto::ToHex(Crypto::RandomBytes(6));
    return world.PlayersAccount(id);
}

int OtherLogins::LinkNumber(const Account& account) const {
    std::vector<ePlatformType> linked;
    for (const auto& [name, login] : byName)
        if (login.accountId == account.id && name.find('@') != name.npos) linked = {ePlatformType::EMAIL};
    for (const auto& [who, id] : outside)
        if (id == account.id && who.first != ePlatformType::POLL_WORTH) linked.push_back(who.first);
    return linked.empty() ? -1 : SocialNetworkUtils::SeralizeSdkList(linked);
}

static std::string Secret(const User& user, const Request& request, const char* key) {
    return TextFrom(AesEncrypter(user.token).decrypt(request.GetByteArray(key)->Bytes));
}

static std::string TokenIn(const User& user, const Request& request, ePlatformType kind) {
    if (kind == ePlatformType::LINE) return Secret(user, request, "11");
    return request.GetString(kind == ePlatformType::GOOGLE_PLAY ? "5" : "11");
}

COMMAND(REQUEST_PLATFORM_LINK_ACCOUNT) {
    if (const ePlatformType kind{request.GetByte("1")}; kind != ePlatformType::EMAIL) {
        const std::string address = AddressOf(kind, TokenIn(user, request, kind));
        if (address.empty()) throw Refused{ResultCode::LOGIN_AUTH_FAIL};
        const auto [place, isNew] =
            user.world.Of<OtherLogins>().outside.emplace(std::pair(kind, address), user.account->id);
        if (!isNew && place->second != user.account->id) throw Refused{ResultCode::ALREADY_LINKED_PLATFORM_ACCOUNT};
        return;
    }
    const OtherLogins::Login login{Secret(user, request, "4"), user.account->id};
    if (!user.world.Of<OtherLogins>().byName.emplace(request.GetString("2"), login).second)
        reply.PutByte("0", ResultCode::ALREADY_LINKED_PLATFORM_ACCOUNT->Key);
}

COMMAND(REQUEST_CHANGE_EMAIL_PASS) {
    auto& logins = user.world.Of<OtherLogins>().byName;
    const auto found = logins.find(request.GetString("1"));
    if (found == logins.end() || found->second.accountId != user.account->id)
        return reply.PutByte("0", ResultCode::BAD_ACCOUNT_NAME->Key);
    if (found->second.password != Secret(user, request, "2"))
        return reply.PutByte("0", ResultCode::BAD_PASS_ACCOUNT->Key);
    found->second.password = Secret(user, request, "3");
    user.account->password = Crypto::ToHex(Crypto::RandomBytes(8));
    reply.PutString("1", user.account->password);
}
