#include "sample/server/Basis.h"
#include "sample/server/account/AccountBlock.h"
#include "sample/server/field/Channels.h"

namespace {
struct ChannelMoves {
    long long nextAt = 0;
    long long Left(const World& world) const { return std::max(nextAt - world.Now(), 0LL); }
};
} // namespace

ACCOUNT_BLOCK(ChannelTime, WriteChannelTime) { block.WriteLong(user.account->Of<ChannelMoves>().Left(user.world)); }

/// After the reply, the client is told where to connect.
COMMAND(REQUEST_MOVE_SERVER) {
    ChannelMoves& own = user.account->Of<ChannelMoves>();
    if (const long long left = own.Left(user.world)) {
        reply.PutByte("0", ResultCode::LEFT_COOL_TIME->Key);
        return reply.PutLong("1", left);
    }
    own.nextAt = user.world.Now() + Basis(BasisType::RAND_MOVE_SERV_COOLTIME);
    user.AfterReply(
        [&user] { user.Send(Protocol::DEBUG_MOVE_SERVER_INFO, OrderToChannel(user, 3 - ChannelOf(user))); });
}
