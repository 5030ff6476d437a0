#include "sample/server/marriage/Marriages.h"

#include "sample/server/marriage/WeddingHall.h"
#include "sample/server/social/Friendships.h"

Marriages& Marriages::In(World& world) { return world.Of<Marriages>(); }

Couple* Marriages::Of(int cid) {
    const auto found = std::ranges::find_if(couples, [cid](const Couple& each) { return each.Has(cid); });
    return found == couples.end() ? nullptr : &*found;
}

Couple* Marriages::Find(int id) {
    const auto found = std::ranges::find(couples, id, &Couple::id);
    return found == couples.end() ? nullptr : &*found;
}

Couple& Marriages::Own(User& user) {
    Couple* couple = In(user.world).Of(PlayedBy(user).cid);
    if (!couple) throw Refused{ResultCode::NOT_EXISTS};
    return *couple;
}

Couple& Marriages::Engage(World& world, int from, int to, int ring) {
    untold.erase(from);
    untold.erase(to);
    constexpr int seconds = EngagementDays * 24 * 3600;
    Couple& couple = couples.emplace_back(
        Couple{.id = ++lastId, .from = from, .to = to, .ring = ring, .date = world.Now() + seconds * 1000LL});
    Await(world, couple);
    return couple;
}

ON_WAKE(AwaitWeddings) {
    Marriages& all = Marriages::In(world);
    for (const Couple& each : all.couples)
        if (!each.isMarried) all.Await(world, each);
}

void Marriages::Await(World& world, const Couple& couple) {
    world.After(static_cast<double>(couple.date - world.Now()) / 1000, {},
                [&world, id = couple.id] { In(world).Expire(world, id); });
}

void Marriages::Expire(World& world, int id) {
    Couple* couple = Find(id);
    if (!couple || couple->isMarried) return;
    const Couple ended = *couple;
    End(world, *couple);
    for (const int cid : {ended.from, ended.to}) untold[cid] = {};
    TellOfChange(world, ended);
}

void Marriages::End(World& world, Couple& couple, int by, const std::string& message) {
    const Couple ended = couple;
    std::erase_if(couples, [&](const Couple& each) { return each.id == ended.id; });
    for (const int cid : {ended.from, ended.to}) nextProposal[cid] = world.Now() + HoursToNextProposal * 3'600'000LL;
    if (WeddingHall* hall = WeddingHall::Find(world, ended.id)) hall->SendAllHome();
    if (!by) return;
    const int partner = ended.PartnerOf(by);
    untold[partner] = {ended.isMarried, message};
    if (User* user = WhoPlays(world, partner)) user->Send(Protocol::RESULT_MARRY_INFO_CHANGE, Keys({}));
}

void Marriages::TellOfChange(World& world, const Couple& couple, const User* except) {
    for (const int cid : {couple.from, couple.to})
        if (User* user = WhoPlays(world, cid); user && user != except)
            user->Send(Protocol::RESULT_MARRY_INFO_CHANGE, Keys({}));
}

// What clients are told about their own marriage

COMMAND(MARRY_INFO) {
    enum Step : uint8_t { Engaged, EngagementCancelled, Married, Divorced };
    Marriages& marriages = Marriages::In(user.world);
    const int cid = PlayedBy(user).cid;
    if (const auto ending = marriages.untold.extract(cid)) {
        reply.PutInt("1", 0);
        reply.PutByte("2", ending.mapped().wasMarried ? Divorced : EngagementCancelled);
        reply.PutString("dm", ending.mapped().message);
        return;
    }
    const Couple& couple = Marriages::Own(user);
    const Known from = FindCharacter(user.world, couple.from), to = FindCharacter(user.world, couple.to);
    if (!from || !to) throw Refused{ResultCode::NOT_EXISTS};
    const Record marriage = Keys({{"1", couple.id}, {"2", uint8_t{couple.isMarried ? Married : Engaged}},
                                  {"3", from.own->uid}, {"4", couple.from}, {"5", from.character->name},
                                  {"6", to.own->uid}, {"7", couple.to}, {"8", to.character->name},
                                  {"9", int64_t{couple.date}}, {"10", couple.ring}, {"11", couple.ringExp},
                                  {"12", couple.ringMaterials}, {"ms", true}});
    for (const auto& [key, value] : *marriage) reply.Put(key, value);
}

ON_FIELD(Join, TellOfMarriage) {
    Marriages& marriages = Marriages::In(user.world);
    const int cid = PlayedBy(user).cid;
    const Record& own = message.GetGSObject("1");
    const Couple* couple = marriages.Of(cid);
    constexpr int someEnded = 1; // makes the client request the data of its marriage; the reply reports the end
    own->PutInt("66", couple ? couple->id : marriages.untold.contains(cid) ? someEnded : 0);
    own->PutInt("68", couple ? couple->ring : 0);
    if (const auto next = marriages.nextProposal.find(cid); next != marriages.nextProposal.end())
        own->PutLong("67", next->second);
}

ON_FIELD(Describe, ShowWhetherMarried) {
    message.GetGSObject("a")->PutBool("ms", Marriages::In(user.world).Of(PlayedBy(user).cid) != nullptr);
}
