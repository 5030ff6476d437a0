// The players' requests for party dungeons
#include "sample/server/Basis.h"
#include "sample/server/dungeon/PartyRuns.h"
#include "sample/server/dungeon/PartyTickets.h"
#include "sample/server/field/Channels.h"
#include "sample/server/field/fight/Buffs.h"
#include "sample/server/shop/Charge.h"

/// For commands whose type has no automatic reply, although the client expects one: replies if `work` refuses.
static void Reply(User& user, const Protocol* command, const std::function<void()>& work) {
    try {
        work();
    } catch (const Refused& refused) {
        user.Send(command, Keys({{"0", refused.code->Key}}));
    }
}

// Entering and leaving the waiting room

COMMAND(REQUEST_ENTER_MULTI_DUNGEON) {
    const auto run = PartyRun::Open(user, PartyRun::Enterable(user, request.GetInt("1")), false);
    user.AfterReply([&user, run] { run->Join(user); });
}

COMMAND(REQUEST_AUTOENTER_MULTI_DUNGEON) {
    const DungeonData& dungeon = PartyRun::Enterable(user, request.GetInt("1"));
    const auto found = PartyRun::FindOpen(user, dungeon);
    const auto run = found ? found : PartyRun::Open(user, dungeon, true);
    user.AfterReply([&user, run] { run->Join(user); });
}

COMMAND(REQUEST_OUT_MULTI_DUNGEON) {
    PartyRun::GoOut(user);
    Room::AnswerGoingBack(user, reply);
}

COMMAND(DUNGEON_READY_CLIENT) {
    if (PartyRun* run = PartyRun::Find(user)) run->SetReady(user);
}

static PartyRun& LedBy(User& user) {
    PartyRun& run = PartyRun::Of(user);
    if (run.Leader() != PlayedBy(user).cid || run.isPlaying) throw Refused{ResultCode::IMPOSSIBLE};
    return run;
}

COMMAND(REQUEST_CHANGE_PUBLIC_DUNGEON) {
    PartyRun& run = LedBy(user);
    run.isPublic = request.GetBool("1");
    reply.PutBool("1", run.isPublic);
    run.Tell(Protocol::REQUEST_CHANGE_PUBLIC_DUNGEON, Keys({{"1", run.isPublic}}), &user);
}

// Playing

COMMAND(REQUEST_START_MULTI_DUNGEON) {
    try {
        LedBy(user).Start();
    } catch (const Refused& refused) {
        constexpr int refusedToStart = 1;
        user.Send(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE,
                  Keys({{"0", ResultCode::OTHER_LOAD_WAIT->Key}, {"1", refusedToStart}}));
    }
}
COMMAND(REQUEST_DUNGEON_LOAD_COMPLETE) {
    if (PartyRun* run = PartyRun::Find(user); run && run->isPlaying) run->HasLoaded(user, request.GetInt("1"));
}
COMMAND(REQUEST_NEXT_STAGE_DUNGEON) {
    if (PartyRun* run = PartyRun::Find(user); run && request.GetInt("1") == run->stage->map_index) run->GoOn();
}
COMMAND(REQUEST_CHOICE_DUNGEON_REWARD) {
    const uint8_t card = request.GetByte("1");
    PartyRun::Of(user).Pick(user, card);
    reply.PutInt("1", PlayedBy(user).cid);
    reply.PutByte("2", card);
}

/// Revives the character where it died, or for a higher price the whole party.
COMMAND(REQUEST_DUNGEON_REVIVAL_PLAYER) {
    constexpr uint8_t revived = 69, healed = 0, forAll = 0;
    PartyRun& run = PartyRun::Of(user);
    OwnedCharacter& self = PlayedBy(user);
    if (self.hp > 0) throw Refused{ResultCode::IMPOSSIBLE};
    const auto revive = [&](OwnedCharacter& character) {
        character.hp = character.MaxHp();
        character.Of<Buffs>().Add(user.world.Now(), Basis(BasisType::REVIVAL_BUFF_ID),
                                  Basis(BasisType::REVIVAL_BUFF_TIME));
    };
    if (request.GetByte("1") != forAll) {
        Charge(user, ePayType::DIA, Basis(BasisType::DEFINE_DUNGEON_REBIRTH_PRICE));
        revive(self);
        reply.PutInt("1", self.cid);
        reply.PutInt("2", self.hp);
        return run.Tell(Protocol::RESULT_REVIVAL_PLAYER, Keys({{"1", self.cid}, {"2", self.hp}}), &user);
    }
    Charge(user, ePayType::DIA, Basis(BasisType::DEFINE_DUNGEON_REBIRTH_ALL_PRICE));
    const auto members = std::make_shared<GSArray>();
    for (User* member : run.Members()) {
        OwnedCharacter& character = PlayedBy(*member);
        const uint8_t kind = character.hp > 0 ? healed : revived;
        revive(character);
        members->AddByteArray(Packed(kind, character.cid, character.hp));
    }
    reply.PutInt("1", self.cid);
    reply.PutGSArray("2", members);
    reply.PutByte("3", forAll);
    run.Tell(Protocol::RESULT_REVIVAL_PLAYER, Keys({{"1", self.cid}, {"2", members}, {"3", forAll}}), &user);
}

// Invitations

enum InviteRefusal : int { Offline = 1, Busy = 2, NoTicket = 4, LowLevel = 5, NoPlace = 6 };

COMMAND(REQUEST_DUNGEON_REQUEST_FRIEND) {
    PartyRun& run = LedBy(user);
    const int cid = request.GetInt("1"), place = request.GetByte("4");
    const auto refuse = [&](InviteRefusal reason) {
        user.Send(Protocol::REQUEST_DUNGEON_REQUEST_FRIEND,
                  Keys({{"0", ResultCode::IMPOSSIBLE->Key}, {"1", int{reason}}}));
        throw NoAnswer{};
    };
    User* invited = WhoPlays(user.world, cid);
    if (!invited || invited == &user) refuse(Offline);
    if (PartyRun::Find(*invited) || !Room::Of(*invited).ShowsInvitations()) refuse(Busy);
    if (PlayedBy(*invited).level < run.dungeon.level_limit) refuse(LowLevel);
    if (!PartyRun::HasEntriesFor(*invited, run.dungeon)) refuse(NoTicket);
    if (!run.Reserve(place, cid)) refuse(NoPlace);
    run.Invite(*invited, PlayedBy(user).cid);
    reply.PutInt("1", place);
    reply.PutInt("2", cid);
    run.Tell(Protocol::REQUEST_DUNGEON_REQUEST_FRIEND, Keys({{"1", place}, {"2", cid}}), &user);
}

COMMAND(REQUEST_DUNGEON_FRIEND_CANCEL) {
    PartyRun& run = PartyRun::Of(user);
    const int cid = request.GetInt("1");
    if (!run.TakeBack(cid)) throw Refused{ResultCode::RESULT_PROTOCOL_FAIL_OK};
    reply.PutInt("1", cid);
    run.Tell(Protocol::REQUEST_DUNGEON_FRIEND_CANCEL, Keys({{"1", cid}}), &user);
}

COMMAND(RESULT_DUNGEON_INVITE_REJECT) {
    const auto run = PartyRun::Find(user.world, request.GetInt("1"));
    const int cid = PlayedBy(user).cid;
    if (run && run->TakeBack(cid)) run->Tell(Protocol::RESULT_DUNGEON_INVITE_REJECT, Keys({{"1", cid}}));
}

/// Joins the run with that key, or tells a client on another channel to switch first.
static void Follow(User& user, const Protocol* command, const Protocol* serverChange, int key, int dungeonId,
                   bool isInvited) {
    Reply(user, command, [&] {
        const auto run = PartyRun::Find(user.world, key);
        if (!run || run->dungeon.dungeon_id != dungeonId)
            throw Refused{isInvited ? ResultCode::ACCEPT_INVITE_FAIL_NOT_ROOM : ResultCode::DUNGEON_CREATE_FAIL};
        if (isInvited && run->PlaceOf(-PlayedBy(user).cid) < 0)
            throw Refused{ResultCode::ACCEPT_INVITE_FAIL_REQUESTCANCEL};
        const bool isUnderWay = run->isPlaying && !run->IsKeptFor(PlayedBy(user).cid);
        if (isUnderWay || (!isInvited && run->PlaceOf(0) < 0))
            throw Refused{ResultCode::DUNGEON_NOT_START_CONDITION};
        PartyRun::Enterable(user, dungeonId);
        if (run->channel != ChannelOf(user)) {
            // the minute starts again, to leave time for switching channels
            if (isInvited) run->KeepPlace(PlayedBy(user).cid);
            return user.Send(serverChange, OrderToChannel(user, run->channel));
        }
        user.Send(command, Keys({}));
        run->Join(user);
    });
}

COMMAND(REQUEST_DUNGEON_ACCEPT_INVITE) {
    Follow(user, Protocol::REQUEST_DUNGEON_ACCEPT_INVITE, Protocol::REQUEST_CHANGE_DUNGEONROOM, request.GetInt("1"),
           request.GetInt("5"), true);
}

COMMAND(REQUEST_DUNGEON_ENTER_PROMOTION) {
    Follow(user, Protocol::REQUEST_DUNGEON_ENTER_PROMOTION, Protocol::REQUEST_CHANGE_DUNGEONROOM_PROMOTION,
           request.GetInt("1"), request.GetInt("2"), false);
}

COMMAND(DUNGEON_PROMOTION) {
    const PartyRun& run = PartyRun::Of(user);
    const OwnedCharacter& self = PlayedBy(user);
    const Record promotion = Keys({{"1", run.dungeon.dungeon_id}, {"2", self.name}, {"3", run.key},
                                   {"4", static_cast<uint8_t>(run.Members().size())},
                                   {"5", Belongings::Of(user).uid}, {"6", self.cid}});
    for (const auto& [key, value] : *promotion) reply.Put(key, value);
    const Record elsewhere = std::make_shared<GSObject>(*promotion);
    elsewhere->PutInt("7", run.channel);
    elsewhere->PutString("9", user.account->id);
    for (User& each : user.world.users)
        if (&each != &user && Room::Find(each))
            each.Send(Protocol::DUNGEON_PROMOTION, ChannelOf(each) == run.channel ? promotion : elsewhere);
}
