#include "sample/server/social/Friendships.h"

#include "sample/server/account/Alarms.h"

static constexpr int AsksText = 985320, AsksEarlyText = 985326;
static constexpr int ListOpensAt = 4; // level; the early text names it too

Known FindCharacter(World& world, const std::function<bool(const OwnedCharacter&)>& isMeant) {
    for (auto& [id, account] : world.accounts)
        for (Belongings& own = account.Of<Belongings>(); OwnedCharacter & character : own.characters)
            if (isMeant(character)) return {&account, &own, &character};
    return {};
}

Known FindCharacter(World& world, int cid) {
    return FindCharacter(world, [=](const OwnedCharacter& each) { return each.cid == cid; });
}

bool Friendships::Are(int cid, int other) const {
    const auto found = of.find(cid);
    return found != of.end() && std::ranges::count(found->second, other) > 0;
}

void Friendships::Begin(int cid, int other) {
    if (Are(cid, other)) return;
    of[cid].push_back(other);
    of[other].push_back(cid);
}

void Friendships::End(int cid, int other) {
    std::erase(of[cid], other);
    std::erase(of[other], cid);
}

void Friendships::Forget(int cid) {
    for (const int other : std::vector(of[cid])) End(cid, other);
    of.erase(cid);
    lastSeen.erase(cid);
    std::erase_if(requests, [=](const Request& each) { return each.from == cid || each.to == cid; });
    std::erase_if(nextPoint, [=](const auto& each) { return each.first.first == cid || each.first.second == cid; });
}

bool Friendships::HasAsked(int from, int to) const {
    return std::ranges::any_of(requests, [=](const Request& each) { return each.from == from && each.to == to; });
}

void Friendships::Ask(World& world, int from, int to) {
    if (HasAsked(from, to)) return;
    requests.push_back({++lastSeq, from, to});
    const Known asked = FindCharacter(world, to), asks = FindCharacter(world, from);
    if (!asked || !asks) return;
    asked.character->Of<Alarms>().Set(ServerAlarmContentsType::FriendRequest, true);
    const int text = asked.character->level < ListOpensAt ? AsksEarlyText : AsksText;
    TellOfFriend(world, to, text, *asks.character, ServerAlarmContentsType::FriendRequest);
}

void TellOfFriend(World& world, int cid, int textId, const OwnedCharacter& other,
                  std::optional<ServerAlarmContentsType> isNew) {
    User* user = WhoPlays(world, cid);
    if (!user) return;
    const Record line = Keys({{"1", textId}, {"2", other.name}});
    if (isNew) line->PutInt("7", 1 << static_cast<int>(*isNew));
    user->Send(Protocol::ID_CHAT_MESSAGE, line);
}

std::vector<Friendships::Request> Friendships::AskedOf(int cid) const {
    std::vector<Request> asked;
    std::ranges::copy_if(requests, std::back_inserter(asked), [=](const Request& each) { return each.to == cid; });
    return asked;
}

ON_FIELD(PutAway, RememberWhenSheWasSeen) {
    user.world.Of<Friendships>().lastSeen[PlayedBy(user).cid] = user.world.Now();
}
