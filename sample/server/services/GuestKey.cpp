#include "engine/Crypto.h"
#include "engine/Text.h"
#include "ground/core/util/AesEncrypter.h"
#include "sample/server/User.h"
#include "sample/server/account/OtherLogins.h"

// The key for moving a guest's account to another phone: eight characters, as the title screen expects

namespace {
struct GuestKey {
    std::string key;
    static const std::string& Of(Account& account) {
        std::string& own = account.Of<GuestKey>().key;
        if (own.empty()) own = Text::ToUpper(Crypto::ToHex(Crypto::RandomBytes(4)));
        return own;
    }
};
} // namespace

COMMAND(REQUEST_GET_GUEST_MIGRATE_KEY) {
    const std::string& key = GuestKey::Of(*user.account);
    reply.PutString("1", key);
    if (user.world.Of<OtherLogins>().byName.contains(key)) reply.PutBool("2", true);
}

COMMAND(REQUEST_CHANGE_GUEST_MIGRATE_KEY) {
    const std::string password = TextFrom(AesEncrypter(user.token).decrypt(request.GetByteArray("1")->Bytes));
    if (password.size() < 6 || password.size() > 12) throw Refused{ResultCode::NOT_VALUE};
    user.world.Of<OtherLogins>().byName[GuestKey::Of(*user.account)] = {password, user.account->id};
}
