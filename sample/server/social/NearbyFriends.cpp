#include "sample/server/account/Mailbox.h"
#include "sample/server/social/Friendships.h"

static constexpr size_t MostRewards = 5;
static constexpr std::pair<size_t, int> Milestones[] = {
    {2, 10}, {4, 20}, {6, 30}, {8, 50}, {10, 100}}; // friends, diamonds

namespace {
struct NearbyFriend {
    int uid;
    std::string deviceUUID;
};
/// Players that an account has met nearby. Each one gives a reward only once.
struct MetNearby {
    std::vector<NearbyFriend> friends;
};
} // namespace

/// Writes the result for one of the two players. The first meetings earn diamonds.
static Record Befriend(User& user, const NearbyFriend& met, bool wereFriends) {
    auto& friends = user.account->Of<MetNearby>().friends;
    const auto answer = Keys({{"1", met.uid}, {"4", wereFriends}});
    const bool isNew = std::ranges::none_of(
        friends, [&](const NearbyFriend& each) { return each.uid == met.uid || each.deviceUUID == met.deviceUUID; });
    if (isNew) friends.push_back(met);
    answer->PutInt("2", static_cast<int>(friends.size()));
    if (!isNew) return answer;
    const auto reward = [&](int dias, const char* key) {
        GiftData dia(E_GIFT_TYPE::DIA, 0, dias);
        SendLetter(user.world, *user.account, dia);
        answer->PutByte(key, 1);
    };
    if (friends.size() <= MostRewards) reward(1, "5");
    for (const auto& [count, dias] : Milestones)
        if (friends.size() == count) reward(dias, "3");
    return answer;
}

COMMAND(REQUEST_BLUETOOTH_FRIEND) {
    User* other = WhoPlays(user.world, request.GetInt("2"));
    if (!other || other->account == user.account) throw Refused{ResultCode::NOT_EXISTS};
    Friendships& all = user.world.Of<Friendships>();
    const int own = PlayedBy(user).cid, cid = PlayedBy(*other).cid;
    const bool wereFriends = all.Are(own, cid);
    if (!wereFriends && all.of[own].size() >= Friendships::Most) throw Refused{ResultCode::MY_FRIEND_COUNT_IS_FULL};
    if (!wereFriends && all.of[cid].size() >= Friendships::Most)
        throw Refused{ResultCode::FRIENDS_FRIEND_COUNT_IS_FULL};
    all.Begin(own, cid);
    reply = *Befriend(user, {Belongings::Of(*other).uid, request.GetString("4")}, wereFriends);
    other->Send(Protocol::REQUEST_BLUETOOTH_FRIEND,
                Befriend(*other, {Belongings::Of(user).uid, request.GetString("5")}, wereFriends));
}

COMMAND(REQUEST_BLUETOOTH_FRIEND_lIST) {
    const auto listed = std::make_shared<GSArray>();
    for (const NearbyFriend& each : user.account->Of<MetNearby>().friends)
        listed->AddGSObject(Keys({{"2", each.uid}, {"3", each.deviceUUID}}));
    reply.PutGSArray("1", listed);
}

COMMAND(REQUEST_FRIEND_CID_lIST) { reply.PutIntArray("1", user.world.Of<Friendships>().of[PlayedBy(user).cid]); }
