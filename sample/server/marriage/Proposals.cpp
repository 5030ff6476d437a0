// Proposals, engagements and how those end
#include "sample/server/Basis.h"
#include "sample/server/improve/Materials.h"
#include "sample/server/marriage/Marriages.h"
#include "sample/server/social/Friendships.h"

namespace {

constexpr int RingType = 71, SecondsToAnswer = 30;
constexpr int SecondsAsleep = 30; // extra time, for a player whose phone was asleep when asked

struct Proposal {
    int to = 0;
    int64_t ring = 0; // serial number
    long long until = 0;
};
struct Proposals {
    std::map<int, Proposal> open; // by proposer

    bool Concern(int cid, long long now) const {
        return std::ranges::any_of(open, [=](const auto& each) {
            return each.second.until >= now && (each.first == cid || each.second.to == cid);
        });
    }
};

bool MayMarry(World& world, const OwnedCharacter& character) {
    return !Marriages::In(world).Of(character.cid) && character.level >= Basis(BasisType::MARRY_LEVEL_LIMIT);
}

} // namespace

COMMAND(MARRY_PROPOSE) {
    World& world = user.world;
    OwnedCharacter& own = PlayedBy(user);
    const OwnedItem& ring = own.Item(request.GetLong("1"));
    const int to = request.GetInt("3");
    User* asked = Room::Of(user).Member(to);
    if (!asked || asked == &user || KindOf(ring).item_type != RingType) throw Refused{ResultCode::NOT_EXISTS};
    if (!world.Of<Friendships>().Are(own.cid, to)) throw Refused{ResultCode::INVITE_FAIL_NOT_FRIEND};
    auto& marriages = Marriages::In(world);
    if (marriages.Of(own.cid) || marriages.Of(to)) throw Refused{ResultCode::ALREADY_EXISTS};
    if (!MayMarry(world, own) || !MayMarry(world, PlayedBy(*asked))) throw Refused{ResultCode::LEVEL_CUT};
    if (const auto next = marriages.nextProposal.find(own.cid);
        next != marriages.nextProposal.end() && next->second > world.Now())
        throw Refused{ResultCode::LEFT_COOL_TIME};
    Proposals& proposals = world.Of<Proposals>();
    if (proposals.Concern(own.cid, world.Now()) || proposals.Concern(to, world.Now()))
        throw Refused{ResultCode::IMPOSSIBLE};
    proposals.open[own.cid] = {to, ring.serial, world.Now() + SecondsToAnswer * 1000};

    const Record proposal = Keys({{"2", own.cid}, {"4", to}, {"5", ring.id}, {"6", request.GetString("4")}});
    for (const auto& [key, value] : *proposal) reply.Put(key, value);
    Room::Of(user).Tell(Protocol::MARRY_PROPOSE, proposal, &user);
}

COMMAND(MARRY_PROPOSE_RESPONSE) {
    World& world = user.world;
    const int from = request.GetInt("2"), own = PlayedBy(user).cid;
    auto& open = world.Of<Proposals>().open;
    const auto found = open.find(from);
    User* proposer = WhoPlays(world, from);
    if (!proposer || found == open.end() || found->second.to != own ||
        found->second.until + SecondsAsleep * 1000 < world.Now())
        throw Refused{ResultCode::NOT_IN_PROGRESS};
    const Proposal proposal = found->second;
    open.erase(found);

    const bool isAccepted = request.GetBool("3");
    if (isAccepted && (Marriages::In(world).Of(from) || Marriages::In(world).Of(own)))
        throw Refused{ResultCode::NOT_IN_PROGRESS};
    long long& next = Marriages::In(world).nextProposal[from];
    if (isAccepted) {
        OwnedCharacter& groom = PlayedBy(*proposer);
        const int ring = groom.Item(proposal.ring).id;
        Remove(groom, proposal.ring);
        Marriages::In(world).Engage(world, from, own, ring);
    } else {
        next = world.Now() + Marriages::HoursToNextProposal * 3'600'000LL;
    }
    const Record answer =
        Keys({{"2", from}, {"4", own}, {"5", isAccepted}, {"6", int64_t{next}}, {"7", proposal.ring}});
    for (const auto& [key, value] : *answer) reply.Put(key, value);
    Room::Of(user).Tell(Protocol::MARRY_PROPOSE_RESPONSE, answer, &user);
}

ON_FIELD(Exit, DropProposals) {
    const int cid = PlayedBy(user).cid;
    std::erase_if(user.world.Of<Proposals>().open,
                  [cid](const auto& each) { return each.first == cid || each.second.to == cid; });
}

COMMAND(MARRY_ENGAGEMENT_CANCEL) {
    Couple& couple = Marriages::Own(user);
    if (couple.isMarried) throw Refused{ResultCode::NOT_IN_PROGRESS};
    Marriages::In(user.world).End(user.world, couple, PlayedBy(user).cid);
}
