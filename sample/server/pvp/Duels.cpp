#include "sample/server/pvp/Duels.h"

#include "engine/Crypto.h"

static Duels& All(User& user) { return Duels::In(user.world); }

Duels& Duels::In(World& world) {
    Duels& duels = world.Of<Duels>();
    const auto stands = [&](int cid) {
        User* user = WhoPlays(world, cid);
        return user && PlayedBy(*user).hp > 0;
    };
    std::erase_if(duels.running, [&](const Duel& each) { return !stands(each.challenger) || !stands(each.champion); });
    return duels;
}

const Duels::Duel* Duels::Of(int cid) const {
    const auto found = std::ranges::find_if(running, [cid](const Duel& each) { return each.Has(cid); });
    return found == running.end() ? nullptr : &*found;
}

bool Duels::MayStrike(int cid, int other, long long now) const {
    const Duel* duel = Of(cid);
    return duel && cid != other && duel->Has(other) && now >= duel->beginsAt;
}

void Duels::End(Room& room, int loser, bool isTold) {
    const Duel* duel = Of(loser);
    if (!duel) return;
    const int winner = duel->OpponentOf(loser);
    std::erase_if(running, [loser](const Duel& each) { return each.Has(loser); });
    if (!isTold) room.Tell(Protocol::REQUEST_FIELD_PVP_GIVEUP, Keys({{"2", loser}, {"5", winner}}));
}

/// Finds and removes a challenge to this user.
static Duels::Challenge Take(User& user, const std::string& ticket) {
    auto& open = All(user).open;
    const auto found = std::ranges::find_if(
        open, [&](const Duels::Challenge& each) { return each.to == PlayedBy(user).cid && each.ticket == ticket; });
    if (found == open.end()) throw Refused{ResultCode::NOT_EXISTS};
    const Duels::Challenge challenge = *found;
    open.erase(found);
    return challenge;
}

static bool MayBegin(User& user) { return PlayedBy(user).hp > 0 && !All(user).Of(PlayedBy(user).cid); }

COMMAND(REQUEST_FIELD_PVP_REQUEST) {
    Duels& duels = All(user);
    const OwnedCharacter& from = PlayedBy(user);
    User* to = Room::Of(user).Member(request.GetInt("1"));
    if (!to || to == &user) throw Refused{ResultCode::NOT_EXISTS};
    if (!MayBegin(user) || !MayBegin(*to)) throw Refused{ResultCode::IMPOSSIBLE};
    const int cid = PlayedBy(*to).cid;
    std::erase_if(duels.open, [&](const Duels::Challenge& each) { return each.from == from.cid && each.to == cid; });
    duels.open.push_back({from.cid, cid, Crypto::ToHex(Crypto::RandomBytes(16))});
    to->Send(Protocol::RESULT_FIELD_PVP_REQUEST,
             Keys({{"1", Belongings::Of(user).uid}, {"2", from.cid}, {"3", from.name}, {"4", Room::Of(user).id},
                   {"6", duels.open.back().ticket}}));
}

// Accepting has no reply: the message about the start goes to everyone in the room.
COMMAND(REQUEST_FIELD_PVP_REQUEST_OK) {
    try {
        const Duels::Challenge challenge = Take(user, request.GetString("3"));
        const Room& room = Room::Of(user);
        User* challenger = room.Member(challenge.from);
        if (!challenger || !MayBegin(*challenger) || !MayBegin(user)) throw NoAnswer{};
        All(user).running.push_back({challenge.from, challenge.to, user.world.Now() + Duels::Countdown});
        room.Tell(Protocol::RESULT_FIELD_PVP_REQUEST_OK, Keys({{"1", Belongings::Of(user).uid},
                                                               {"2", challenge.to},
                                                               {"3", PlayedBy(user).name},
                                                               {"4", room.id},
                                                               {"5", challenge.from}}));
    } catch (const Refused&) {
    }
    throw NoAnswer{};
}

COMMAND(REQUEST_FIELD_PVP_REQUEST_REJECT) {
    const Duels::Challenge challenge = Take(user, request.GetString("1"));
    if (User* challenger = Room::Of(user).Member(challenge.from))
        challenger->Send(Protocol::REQUEST_FIELD_PVP_REQUEST_REJECT, Keys({{"2", challenge.to}}));
}

COMMAND(REQUEST_FIELD_PVP_GIVEUP) {
    All(user).End(Room::Of(user), PlayedBy(user).cid, false);
    throw NoAnswer{};
}

// Clients see that a player leaves, so they don't need to be told who has won.
ON_FIELD(Exit, LeaveTheDuel) {
    const int cid = PlayedBy(user).cid;
    All(user).End(Room::Of(user), cid, true);
    std::erase_if(All(user).open, [cid](const Duels::Challenge& each) { return each.from == cid || each.to == cid; });
}
