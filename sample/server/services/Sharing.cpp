#include "engine/Crypto.h"
#include "engine/Text.h"
#include "ground/data/tables/items/MakeData.h"
#include "sample/files/SampleTables.h"
#include "sample/server/Basis.h"
#include "sample/server/account/Pay.h"
#include "sample/server/field/Room.h"
#include "sample/server/services/Invitations.h"

#include <algorithm>

// Posts about the game, and invited friends. The rewards are in the table of recipes.

static std::vector<MakeData> SharingRewards(MakeData::Kind kind) {
    std::vector<MakeData> rows;
    for (const MakeData& row : SampleTable<&MakeData::make_id>("MakeData").Rows())
        if (row.make_type == kind && row.deleted != 1) rows.push_back(row);
    std::ranges::stable_sort(rows, {}, &MakeData::quest_complete_id);
    return rows;
}

// Posts

static constexpr long long NextPost = 60'000;

namespace {
struct Posts {
    long long nextAt = 0;
    long long SecondsLeft(const World& world) const { return std::max((nextAt - world.Now() + 999) / 1000, 0LL); }
};
} // namespace

COMMAND(REQUEST_FACEBOOK_REWARD_INFO) { reply.PutLong("2", user.account->Of<Posts>().SecondsLeft(user.world)); }

COMMAND(REQUEST_FACEBOOK_REWARD) {
    Posts& own = user.account->Of<Posts>();
    if (own.SecondsLeft(user.world) > 0) throw Refused{ResultCode::LEFT_COOL_TIME};
    reply.PutGSArray("1", Pay(user, SharingRewards(MakeData::ShareReward).at(0).ToGiftDataList()));
    own.nextAt = user.world.Now() + NextPost;
    reply.PutLong("2", own.SecondsLeft(user.world));
}

// Friends

Invitations& Invitations::Of(Account& account) {
    Invitations& own = account.Of<Invitations>();
    if (own.code.empty()) own.code = Text::ToUpper(Crypto::ToHex(Crypto::RandomBytes(4)));
    return own;
}

COMMAND(REQUEST_FRIEND_CODE_LIST) {
    const Invitations& own = Invitations::Of(*user.account);
    reply.PutInt("1", own.invited);
    reply.PutByte("2", own.stepsTaken);
    reply.PutString("3", own.code);
    reply.PutInt("4", own.hasEntered);
}

COMMAND(REQUEST_REGISTER_FRIEND_CODE) {
    Invitations& own = Invitations::Of(*user.account);
    if (own.hasEntered) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    Invitations* friends = nullptr;
    for (auto& [id, account] : user.world.accounts)
        if (&account != user.account && Invitations::Of(account).code == request.GetString("1"))
            friends = &account.Of<Invitations>();
    if (!friends) throw Refused{ResultCode::NOT_EXISTS};
    const auto rewards = SharingRewards(MakeData::InviteReward);
    reply.PutGSArray("1",
                     Pay(user, rewards.at(0).ToGiftDataList())); // row 0 rewards entering a code, not inviting friends
    own.hasEntered = true;
    friends->invited++;
}

COMMAND(REQUEST_FRIEND_CODE_REWARD) {
    Invitations& own = Invitations::Of(*user.account);
    const auto rewards = SharingRewards(MakeData::InviteReward);
    const size_t step = request.GetByte("1");
    if (step != own.stepsTaken + 1u || step >= rewards.size()) throw Refused{ResultCode::NOT_VALUE};
    if (PlayedBy(user).level < Basis(BasisType::LINE_FRIEND_CODE_LEVEL_LIMIT)) throw Refused{ResultCode::NOT_VALUE};
    if (own.invited < rewards[step].quest_complete_id) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    reply.PutGSArray("1", Pay(user, rewards[step].ToGiftDataList()));
    own.stepsTaken++;
}
