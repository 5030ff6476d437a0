// The server's messages about the party. If a request failed, "1" is the reason.
#include "game/hub/FieldPush.h"
#include "game/hud/FieldChat.h"
#include "game/party/PartyManager.h"
#include "ground/net/NetworkManager.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/chat/ChatData.h"

using enum E_PARTY_TYPE;

/// If the request failed, shows the reason and returns true.
static bool Failed(bool isSuccess, const Record& push) {
    if (!isSuccess) Parties().ShowErrorMsg(E_PARTY_INVITE_FAIL{RecordReader("party's refusal", *push).Get<int>("1")});
    return !isSuccess;
}

// Members.

namespace {

/// A member's data, as listed in command 752 or sent alone in 753.
struct MemberRecord {
    explicit MemberRecord(const GSObject& record) {
        const RecordReader read("party member", record);
        const int uid = read.Or("8", -1), cid = read.Get<int>("1");
        member = std::make_shared<PartyMember>(cid, uid, read.Get<int16_t>("2"), read.Get<std::string>("5"),
                                               JobBaseType{read.Get<uint8_t>("3")}, GenderType{read.Get<uint8_t>("4")});
        read("6", hp)("7", maxHp);
    }
    void Join(const PartyManager::PartyPtr& party) const {
        Parties().JoinParty(member, party);
        member->ChangeMaxHp(maxHp);
        member->ChangeHp(hp);
        if (hp < 1) member->SetDeadState(true);
    }

private:
    PartyManager::Member member;
    int hp = 0, maxHp = 0;
};

} // namespace

static int OwnCid() {
    const auto own = FindOwnData();
    return own ? own->CID : -1;
}

FIELD_RESULT(REQUEST_PARTY_REQUEST_ACCEPT, OnResult_REQUEST_PARTY_REQUEST_ACCEPT) {
    const auto accepted = Parties().g_CurrAcceptRequestMember;
    Parties().EndAccept(); // the server has replied, even if it refused
    if (const auto alone = Parties().g_ClientParty; alone && alone->m_nPartyMemberCount() == 1)
        Parties().LeaveParty(OwnCid(), FIELD_MY);
    if (Failed(isSuccess, push)) return;

    const RecordReader read("party", *push);
    std::vector<MemberRecord> members;
    for (const Record& each : read.Objects("1")) members.emplace_back(*each);
    const std::string name = read.Get<std::string>("2");
    const int leader = read.Or("3", -1);
    const auto me = std::make_shared<PartyMember>(OwnData());
    // the party's id if it was restored after a reconnect; otherwise the invitation has it
    const int givenBack = read.Or("4", -1);
    const auto party = Parties().CreateParty(accepted ? accepted->m_nPartyId : givenBack, name, FIELD_MY);
    party->m_bAlreadyClientParty = true;
    party->isGivenBack = givenBack >= 0;
    for (const MemberRecord& each : members) each.Join(party);
    Parties().JoinParty(me, party);
    party->ChangePartyLeader(leader);
}

FIELD_RESULT(RESULT_PARTY_REQUEST_ACCEPT, OnResult_RESULT_PARTY_REQUEST_ACCEPT) {
    if (Failed(isSuccess, push)) return;
    const MemberRecord member(*push);
    if (const auto party = Parties().FindParty(OwnCid())) return member.Join(party);
    const auto me = std::make_shared<PartyMember>(OwnData());
    const auto party = Parties().CreateParty(Parties().FindPartyId(push->GetInt("1")), "", FIELD_MY);
    Parties().JoinParty(me, party);
    member.Join(party);
    party->ChangePartyLeader(me);
}

FIELD_RESULT(REQUEST_PARTY_AWAY, OnResult_REQUEST_PARTY_AWAY) {
    if (Failed(isSuccess, push)) {
        if (code == ResultCode::NOT_EXISTS) Parties().DestroyParty(Parties().g_ClientParty);
        return;
    }
    Parties().LeaveParty(OwnCid(), FIELD_MY);
}

FIELD_RESULT(RESULT_PARTY_AWAY, OnResult_RESULT_PARTY_AWAY) {
    if (Failed(isSuccess, push)) return;
    const RecordReader read("party's loss", *push);
    const int cid = read.Get<int>("1"), leader = read.Or("2", -1);
    Parties().LeaveParty(cid, FIELD_MY);
    Parties().ChangePartyLeader(leader);
}

FIELD_PUSH(REQUEST_PARTY_KICK_USER, OnResult_REQUEST_PARTY_KICK_USER) {
    Parties().KickParty(push->GetInt("1"), FIELD_MY);
}

FIELD_RESULT(RESULT_PARTY_KICK_USER, OnResult_RESULT_PARTY_KICK_USER) {
    if (!Failed(isSuccess, push)) Parties().KickParty(push->GetInt("1"), FIELD_MY);
}

FIELD_PUSH(REQUEST_PARTY_CHANGE_NAME, OnRequest_REQUEST_PARTY_CHANGE_NAME) {
    if (const auto party = Parties().g_ClientParty) party->ChangePartyName(push->GetString("1"));
}

FIELD_PUSH(RESULT_PARTY_UPDATE_CHAR, OnResult_RESULT_PARTY_UPDATE_CHAR) {
    enum Kind { Job = 1, Level, Death, Revival, Rename };
    const RecordReader read("change of a party member", *push);
    const int cid = read.Get<int>("1");
    switch (read.Get<uint8_t>("2")) {
    case Job: Parties().ChangeJob(cid, JobBaseType{read.Get<uint8_t>("4")}, FIELD_MY); break;
    case Level: Parties().ChangeLevel(cid, read.Get<int16_t>("3"), FIELD_MY); break;
    case Death:
        Parties().ChangeDeadState(cid, true, FIELD_MY);
        Parties().ChangeHp(cid, 0, FIELD_MY);
        break;
    case Revival: {
        const int hp = read.Get<int>("5");
        Parties().ChangeDeadState(cid, false, FIELD_MY);
        Parties().ChangeHp(cid, hp, FIELD_MY);
        break;
    }
    case Rename: Parties().ChangeNameOfPartyMember(cid, read.Get<std::string>("6")); break;
    }
}

// Invitations.

FIELD_RESULT(REQUEST_PARTY_REQUEST, OnResult_REQUEST_PARTY_REQUEST) { Failed(isSuccess, push); }

FIELD_RESULT(RESULT_PARTY_REQUEST, OnResult_RESULT_PARTY_REQUEST) {
    if (Failed(isSuccess, push)) return;
    const RecordReader read("invitation to a party", *push);
    Parties().RequestParty(std::make_shared<PartyInviteMember>(
        read.Get<int>("1"), read.Get<int>("2"), read.Get<std::string>("3"), read.Get<int>("4"), read.Get<int>("5"),
        read.Get<std::string>("6"), read.Or("7", -1)));
}

/// Accepts the invitation again, now on the inviting player's server.
static void AcceptAgain() {
    GameSceneManager::Instance()->LoadScene(GameScene::Field);
    NetworkManager::Instance()->RemoveResponseCheck(Protocol::DISCONNECT_GAME);
    const auto accepted = Parties().g_CurrAcceptRequestMember;
    if (!accepted) return;
    accepted->m_bServerChanging = true;
    accepted->m_bIsDifferentServer = false;
    OrvaneUIManager::Instance()->TurnOnPartyLoadingUI(false);
    if (!Parties().Request_AcceptParty(accepted)) Parties().EndAccept();
}

FIELD_PUSH(REQUEST_PARTY_CHANGE_SERVER, OnRequest_REQUEST_PARTY_CHANGE_SERVER) {
    const auto accepted = Parties().g_CurrAcceptRequestMember;
    if (!accepted) return; // the player has stopped waiting
    const auto network = NetworkManager::Instance();
    const RecordReader read("party's server", *push);
    if (read.Get<std::string>("1").empty() || read.Get<int>("2") <= 0) return Parties().EndAccept();
    if (read.Has("5")) accepted->m_strAccountKey = read.Get<std::string>("5");
    accepted->m_bIsDifferentServer = true;
    accepted->m_bWaitingServer = false;
    if (!network->Execute_ChangeServer(push, true)) return Parties().EndAccept();
    hub.channelInfo.OnRequest();
    network->OnCompleteChangeServer.Add(&Parties(), AcceptAgain);
}

// Advertising in the chat.

FIELD_RESULT(REQUEST_PARTY_PROMOTE_CHAT, OnResult_REQUEST_PARTY_PROMOTE_CHAT) {
    const RecordReader read("party's promotion", *push);
    FieldChat::Add(ChatData::PartyPromotion(read.Get<int>("1"), read.Get<int>("2"), read.Get<int>("3"),
                                            read.Or("4", Party::GetDefaultPartyName()), read.Get<std::string>("5"),
                                            read.Get<std::string>("6"), read.Get<int>("7")));
}

FIELD_RESULT(RESULT_PARTY_PROMOTE_CHAT, OnResult_RESULT_PARTY_PROMOTE_CHAT) { Parties().RecordPromoteTime(); }
