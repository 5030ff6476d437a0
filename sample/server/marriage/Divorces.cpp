// A marriage ends when both agree. One partner can force a divorce with a potion, or after some days.
#include "sample/server/improve/Materials.h"
#include "sample/server/marriage/Marriages.h"

static constexpr int OblivionPotion = 43009, DaysBeforeForce = 7;

namespace {
struct Requests {
    std::set<std::pair<int, int>> open; // marriage and requester: both partners may ask at the same time
};
} // namespace

static User& PartnerOf(User& user, const Couple& couple) {
    User* partner = WhoPlays(user.world, couple.PartnerOf(PlayedBy(user).cid));
    if (!partner) throw Refused{ResultCode::INVITE_FAIL_NOT_FRIEND};
    return *partner;
}

static int64_t NextProposal(User& user) { return Marriages::In(user.world).nextProposal[PlayedBy(user).cid]; }

COMMAND(MARRY_DIVORCE_REQUEST) { // has no reply: the partner's answer comes later
    try {
        const Couple& couple = Marriages::Own(user);
        PartnerOf(user, couple).Send(Protocol::RESULT_DIVORCE_REQUEST, Keys({{"1", request.GetString("1")}}));
        user.world.Of<Requests>().open.emplace(couple.id, PlayedBy(user).cid);
    } catch (const Refused& refused) {
        user.Send(Protocol::MARRY_DIVORCE_REQUEST, Keys({{"0", static_cast<uint8_t>(refused.code->Key)}}));
    }
}

COMMAND(MARRY_DIVORCE_RESPONSE) {
    Couple& couple = Marriages::Own(user);
    const int own = PlayedBy(user).cid, partner = couple.PartnerOf(own);
    if (!user.world.Of<Requests>().open.erase({couple.id, partner})) throw Refused{ResultCode::NOT_IN_PROGRESS};
    User* requester = WhoPlays(user.world, partner); // if offline, learns it on the next join
    const bool isAccepted = request.GetBool("1");
    if (isAccepted) {
        Marriages::In(user.world).End(user.world, couple, requester ? 0 : own);
        reply.PutLong("1", NextProposal(user));
    }
    if (requester)
        requester->Send(Protocol::RESULT_DIVORCE_RESPONSE, Keys({{"1", isAccepted}, {"2", NextProposal(*requester)}}));
}

COMMAND(MARRY_DIVORCE_FORCE) {
    Couple& couple = Marriages::Own(user);
    OwnedCharacter& own = PlayedBy(user);
    if (user.world.Now() < couple.date + DaysBeforeForce * 24 * 3'600'000LL) {
        if (!request.ContainsKey("2")) throw Refused{ResultCode::LEFT_COOL_TIME};
        OwnedItem& potion = own.Item(request.GetLong("2")); // the client sends it whenever the player has one
        if (potion.id != OblivionPotion) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
        reply.PutLong("2", potion.serial);
        own.UseUp(potion);
    }
    Marriages::In(user.world).End(user.world, couple, own.cid, request.GetString("1"));
    reply.PutLong("1", NextProposal(user));
}
