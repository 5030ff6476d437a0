#include "sample/server/account/OtherLogins.h"

#include "engine/Crypto.h"
#include "ground/core/util/AesEncrypter.h"
#include "sample/server/User.h"

Account& OtherLogins::Open(World& world, const std::string& name, const std::string& password) {
    const auto found = byName.find(name);
    if (found == byName.end()) RefuseLogin(ResultCode::NOT_EXIST_EMAIL_ACCOUNT);
    if (found->second.password != password) RefuseLogin(ResultCode::BAD_PASS_ACCOUNT);
    const std::string& id = found->second.accountId;
    return world.accounts.try_emplace(id, Account{{}, id, Crypto::ToHex(Crypto::RandomBytes(8))}).first->second;
}

int OtherLogins::LinkNumber(const Account& account) const {
    constexpr int email = 1'000'000;
    for (const auto& [name, login] : byName)
        if (login.accountId == account.id && name.find('@') != name.npos) return email;
    return -1;
}

static std::string Secret(const User& user, const GSObject& request, const char* key) {
    return TextFrom(AesEncrypter(user.token).decrypt(request.GetByteArray(key)->Bytes));
}

COMMAND(REQUEST_PLATFORM_LINK_ACCOUNT) {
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
    reply.PutString("1", user.account->password = Crypto::ToHex(Crypto::RandomBytes(8)));
}
