#include "game/friends/NearbyMsgManager.h"

#include "engine/Crypto.h"
#include "engine/Json.h"
#include "engine/device/Device.h"
#include "game/Window.h"
#include "game/friends/FriendManager.h"
#include "game/hub/FieldPush.h"
#include "ground/core/Debugs.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/net/Protocol.h"
#include "ground/net/SDKManager.h"
#include "ground/ui/widgets/popups/OneAnswer.h"
#include "user/character/OwnData.h"
#include "user/goods/Letters.h"
#include "user/services/NearbyMessagesService.h"

#include <charconv>

COMPONENT(NearbyMsgManager);

static constexpr int TextConsent = 261491, TextNotAllowed = 261494, TextFailed = 261495, TextMailedReward = 261539,
                     TextSpecialReward = 262656;

// Data.

std::shared_ptr<NearbyAccountData> NearbyAccountData::Own() {
    const auto own = FindOwnData();
    if (!own) return nullptr;
    const auto player = Of(*own);
    // Everyone nearby receives this id. Never send the id that signs this phone in, nor anything from which it could be
    // calculated.
    player->m_strDeviceUUID = Crypto::ToHex(Crypto::Sha256(BytesOf("nearby " + Device::UniqueId()))).substr(0, 10);
    return player;
}

std::shared_ptr<NearbyAccountData> NearbyAccountData::Of(const UserCharacterData& character) {
    const auto player = std::make_shared<NearbyAccountData>();
    player->m_nCid = character.CID;
    player->m_nUid = character.UID;
    player->m_nJobBaseType = static_cast<uint8_t>(character.Job());
    player->m_nGenderType = static_cast<uint8_t>(character.Gender);
    player->m_nLevel = character.Level();
    player->m_strName = character.Name();
    return player;
}

std::shared_ptr<NearbyAccountData> NearbyAccountData::Read(const Json& packet) {
    const auto player = std::make_shared<NearbyAccountData>();
    player->m_nCid = packet["m_nCid"].AsInt();
    player->m_nUid = packet["m_nUid"].AsInt();
    player->m_nJobBaseType = static_cast<uint8_t>(packet["m_nJobBaseType"].AsInt());
    player->m_nGenderType = static_cast<uint8_t>(packet["m_nGenderType"].AsInt());
    player->m_nLevel = static_cast<int16_t>(packet["m_nLevel"].AsInt());
    player->m_strName = packet["m_strName"].AsText();
    player->m_strDeviceUUID = packet["m_strDeviceUUID"].AsText();
    return player;
}

Json NearbyAccountData::ToJson() const {
    return Json::Map{{"m_nCid", m_nCid}, {"m_nJobBaseType", m_nJobBaseType}, {"m_nGenderType", m_nGenderType},
                     {"m_nLevel", m_nLevel}, {"m_strName", m_strName}, {"m_nUid", m_nUid},
                     {"m_strDeviceUUID", m_strDeviceUUID}};
}

std::string NearbyAccountData::GetInfoString() const {
    return GameObjectUtils::ColorForm("LV." + std::to_string(m_nLevel), HexColor::Yellow) + " " +
           CustomTextMesh::StripSymbols(m_strName);
}

Json NearbyMsgManager::PartyMessage(const PartyNearbyPromoteData& p) {
    const Json party = Json::Map{{"m_ePartyLeader_JobBaseType", static_cast<int>(p.m_ePartyLeader_JobBaseType)},
                                 {"m_nPartyLeader_Level", p.m_nPartyLeader_Level},
                                 {"m_strPartyLeader_Name", p.m_strPartyLeader_Name},
                                 {"m_strPartyName", p.m_strPartyName},
                                 {"m_nPartyMemberCount", p.m_nPartyMemberCount},
                                 {"m_nCid", p.m_nCid},
                                 {"m_nUid", p.m_nUid},
                                 {"m_strName", p.m_strName},
                                 {"m_nPartyId", p.m_nPartyId},
                                 {"m_strAccountKey", p.m_strAccountKey},
                                 {"m_nServerKey", p.m_nServerKey}};
    return Json::Map{{"m_Data", party}};
}

static std::shared_ptr<PartyNearbyPromoteData> ReadParty(const Json& data) {
    const auto party = std::make_shared<PartyNearbyPromoteData>();
    party->m_ePartyLeader_JobBaseType = JobBaseType{data["m_ePartyLeader_JobBaseType"].AsInt()};
    party->m_nPartyLeader_Level = data["m_nPartyLeader_Level"].AsInt();
    party->m_strPartyLeader_Name = data["m_strPartyLeader_Name"].AsText();
    party->m_strPartyName = data["m_strPartyName"].AsText();
    party->m_nPartyMemberCount = data["m_nPartyMemberCount"].AsInt();
    party->m_nCid = data["m_nCid"].AsInt();
    party->m_nUid = data["m_nUid"].AsInt();
    party->m_strName = data["m_strName"].AsText();
    party->m_nPartyId = data["m_nPartyId"].AsInt();
    party->m_strAccountKey = data["m_strAccountKey"].AsText();
    party->m_nServerKey = data["m_nServerKey"].AsInt();
    return party;
}

// The service.

void NearbyMsgManager::Init(const std::string&) {
    const auto entry = [this](void (NearbyMsgManager::*receive)(const std::string&)) {
        return OnMain(this, [this, receive](const std::string& text) { (this->*receive)(text); });
    };
    const NearbyMessagesService::Listener entries{
        entry(&NearbyMsgManager::ReceiveApiConnectionResult), entry(&NearbyMsgManager::ReceiveFindMessages),
        entry(&NearbyMsgManager::ReceiveLostMessages), entry(&NearbyMsgManager::ReceiveOnExpired)};
    const OneAnswer answer(Bound(this, [this, entries](bool isYes) {
        if (!isYes) return g_OnNearbyFail();
        NewSender();
        StopAllRoutines();
        StartRoutine(FailUnlessStarted());
        NearbyMessagesService::Instance().Start(entries);
    }));
    answer.EndsWith(OrvaneUIManager::YesPopup(cText::GetText(TextConsent), [=] { answer(true); }));
}

Routine NearbyMsgManager::FailUnlessStarted() {
    constexpr float patience = 30;
    co_yield Yield{Yield::Until::RealSeconds, patience};
    ReceiveApiConnectionResult(std::to_string(static_cast<int>(E_NEARBY_STATE::NearbyFail)));
}

void NearbyMsgManager::NewSender() {
    const auto own = FindOwnData();
    const DateTime now = DateTime::Now();
    g_strUUID = Format("{0}{1}:{2:00}:{3:00}", own ? own->CID : 0, now.Hour(), now.Minute(), now.Second());
    g_nPassKey = 0;
}

void NearbyMsgManager::ReceiveApiConnectionResult(const std::string& state) {
    StopAllRoutines();
    const auto is = [&](E_NEARBY_STATE which) { return state == std::to_string(static_cast<int>(which)); };
    if (is(E_NEARBY_STATE::NearbySuccess)) {
        g_bUsingNearbyApi = true;
        g_OnNearbySuccess();
        g_OnChangeUsingNearby(true);
    } else if (is(E_NEARBY_STATE::NearbyPermissionDenied) || is(E_NEARBY_STATE::NearbyFail)) {
        g_OnNearbyFail(); // otherwise the caller would wait forever
        OrvaneUIManager::YesPopup(cText::GetText(is(E_NEARBY_STATE::NearbyFail) ? TextFailed : TextNotAllowed));
    }
}

void NearbyMsgManager::Forget(const Signal<>& event) {
    StopAllRoutines();
    NearbyMessagesService::Instance().Stop();
    g_NearbyUserList.clear();
    g_PassKeyList.clear();
    g_PromotePartyList.clear();
    NewSender();
    g_bUsingNearbyApi = false;
    g_OnChangeUsingNearby(false);
    g_OnChangedPartyPromoting(false);
    event();
}

// A packet has three lines: the pass key, the sender, and the type followed by JSON.

std::string NearbyMsgManager::DataToPacket(Packet type, const Json& json) const {
    return std::to_string(g_nPassKey) + "\n" + g_strUUID + "\n" + static_cast<char>(type) + json.Dump(true);
}

void NearbyMsgManager::Publish(Packet type, const Json& json) {
    NearbyMessagesService::Instance().Publish(DataToPacket(type, json));
    UpdatePassKey();
}

void NearbyMsgManager::Log(const std::string& text) {
    Debugs::Log(text);
    g_OnLog(text);
}

struct NearbyMsgManager::Heard {
    explicit Heard(const std::string& packet) {
        const size_t first = packet.find('\n'), second = packet.find('\n', first + 1);
        if (first == packet.npos || second == packet.npos || second + 1 >= packet.size())
            throw FormatError("a nearby packet without a head");
        const auto [end, fault] = std::from_chars(packet.data(), packet.data() + first, passKey);
        if (fault != std::errc{} || end != packet.data() + first) throw FormatError("a nearby packet without a number");
        sender = packet.substr(first + 1, second - first - 1);
        type = Packet{packet[second + 1]};
        json = Json::Parse(std::string_view(packet).substr(second + 2));
    }
    int passKey = 0;
    std::string sender;
    Packet type{};
    Json json;
};

/// Whether this packet is newer than all earlier ones from the same sender.
bool NearbyMsgManager::CheckPassKey(const std::string& sender, int passKey) {
    const auto [known, isNew] = g_PassKeyList.try_emplace(sender, passKey);
    return isNew || std::exchange(known->second, std::max(known->second, passKey)) < passKey;
}

void NearbyMsgManager::ReceiveFindMessages(const std::string& packet) try {
    const Heard heard(packet);
    const bool isNew = CheckPassKey(heard.sender, heard.passKey);
    const bool isForOwn = isNew && IsOwnCharacter(heard.json["m_nTargetCid"].AsInt());
    switch (heard.type) { // data may be repeated, invitations may not
    case Packet::ACCOUNT: return AddUser(NearbyAccountData::Read(heard.json));
    case Packet::PROMOTE_PARTY: return AddPromoteParty(ReadParty(heard.json["m_Data"]));
    case Packet::REQUSET_INVITE_FRIEND:
        if (isForOwn) OnRequestInviteFriend(heard.json["m_nSenderCid"].AsInt());
        return;
    case Packet::RESULT_INVITE_FRIEND: // the server creates the friendship, so this is only news
        if (isForOwn) g_OnResultInviteFriend(heard.json["m_nSenderCid"].AsInt(), heard.json["m_bAccept"].AsBool());
        return;
    default: return;
    }
} catch (const FormatError& error) {
    Log(error.what());
}

void NearbyMsgManager::ReceiveLostMessages(const std::string& packet) try {
    const Heard heard(packet);
    if (heard.type == Packet::PROMOTE_PARTY) RemovePromoteParty(heard.json["m_Data"]["m_nPartyId"].AsInt());
    if (heard.type != Packet::ACCOUNT) return;
    if (const Player gone = FindUserByCid(heard.json["m_nCid"].AsInt())) {
        std::erase(g_NearbyUserList, gone);
        g_OnRemovedUser(gone);
    }
} catch (const FormatError& error) {
    Log(error.what());
}

// Players.

NearbyMsgManager::Player NearbyMsgManager::FindUserByCid(int cid) const {
    const auto found = std::ranges::find(g_NearbyUserList, cid, &NearbyAccountData::m_nCid);
    return found == g_NearbyUserList.end() ? nullptr : *found;
}

void NearbyMsgManager::AddUser(const Player& player) {
    if (FindUserByCid(player->m_nCid)) return;
    if (std::ranges::count(*g_FriendCidList, player->m_nCid))
        player->SetFriendState(E_NEARBY_FRIEND_INVITE_STATE::ALREADY_FRIEND);
    g_NearbyUserList.push_back(player);
    g_OnAddedUser(player);
}

void NearbyMsgManager::JoinUser() {
    if (const Player own = NearbyAccountData::Own()) Publish(Packet::ACCOUNT, own->ToJson());
}

void NearbyMsgManager::InviteFriend(int targetCid) {
    const Player own = NearbyAccountData::Own(), target = FindUserByCid(targetCid);
    if (!own || !target) return;
    Publish(Packet::REQUSET_INVITE_FRIEND, Json::Map{{"m_nSenderCid", own->m_nCid}, {"m_nTargetCid", targetCid}});
    target->SetFriendState(E_NEARBY_FRIEND_INVITE_STATE::WAITING);
    m_RequestFriendList->push_back(target);
}

void NearbyMsgManager::OnRequestInviteFriend(int senderCid) {
    using enum E_NEARBY_FRIEND_INVITE_STATE;
    const Player sender = FindUserByCid(senderCid);
    // both players have invited each other
    if (sender && sender->m_eFriendState() == WAITING) AcceptFriend(senderCid, true);
    else if (sender && sender->m_eFriendState() != ALREADY_FRIEND) sender->SetFriendState(INVITED);
    g_OnRequestInviteFriend(senderCid);
}

void NearbyMsgManager::AcceptFriend(int targetCid, bool accept) {
    const Player own = NearbyAccountData::Own(), target = FindUserByCid(targetCid);
    if (!own || !target) return;
    Publish(Packet::RESULT_INVITE_FRIEND,
            Json::Map{{"m_nSenderCid", own->m_nCid}, {"m_nTargetCid", targetCid}, {"m_bAccept", accept}});
    if (!accept) return;
    m_RequestFriendList->push_back(target);
    Protocol::REQUEST_BLUETOOTH_FRIEND->Send(Keys({{"1", target->m_nUid},
                                                   {"2", target->m_nCid},
                                                   {"3", target->m_strName},
                                                   {"4", target->m_strDeviceUUID},
                                                   {"5", own->m_strDeviceUUID}}));
}

// Friends.

FIELD_RESULT(REQUEST_BLUETOOTH_FRIEND, OnResult_REQUEST_BLUETOOTH_FRIEND) {
    if (isSuccess) NearbyMsgManager::Instance()->OnBefriended(*push);
    else NearbyMsgManager::Instance()->StopNearby();
}

void NearbyMsgManager::OnBefriended(const GSObject& reply) {
    const RecordReader read("nearby friend", reply);
    const int uid = read.Get<int>("1"), count = read.Or("2", 0);
    const bool wereFriends = read.Get<bool>("4");
    if (const auto asked = std::ranges::find(*m_RequestFriendList, uid, &NearbyAccountData::m_nUid);
        asked != m_RequestFriendList->end()) {
        const Player player = *asked;
        std::erase_if(*m_RequestFriendList, [=](const Player& each) { return each->m_nUid == uid; });
        g_NearbyFriendList->push_back({uid, player->m_strDeviceUUID});
        AddFriendCidList(player->m_nCid);
        if (count > 0) g_nNearbyFriendCount = count;
        player->SetFriendState(E_NEARBY_FRIEND_INVITE_STATE::ALREADY_FRIEND);
    }
    if (!wereFriends) {
        FriendManager::Instance()->m_AllFriendList.SkipTimer();
        FriendManager::Instance()->m_OnlineFriendList.SkipTimer();
    }
    if (read.Has("5")) TellOfMail(TextMailedReward);
    if (read.Has("3"))
        TellOfMail(FilledText(TextSpecialReward, {{ReplacingValueType::COUNT, *g_nNearbyFriendCount}}));
}

bool NearbyMsgManager::CheckAlreadyGetFriendReward(const NearbyAccountData& player) const {
    return std::ranges::any_of(*g_NearbyFriendList, [&](const NearbyFriend& each) {
        return each.uid == player.m_nUid || each.deviceUUID == player.m_strDeviceUUID;
    });
}

void NearbyMsgManager::WithFriends(std::function<void()> then) {
    const auto goOn = [this, then] { WithFriends(then); };
    if (g_bNeedUpdateFriendCidList) {
        Protocol::REQUEST_FRIEND_CID_lIST->Send(
            Bound(this, [=, this](bool isSuccess, const Record& reply, const ResultCode*) {
                if (!isSuccess) return;
                g_FriendCidList = RecordReader("friends", *reply).Get<std::vector<int>>("1");
                g_bNeedUpdateFriendCidList = false;
                goOn();
            }));
    } else if (g_bNeedUpdateBlueToothFriendList) {
        Protocol::REQUEST_BLUETOOTH_FRIEND_lIST->Send(
            Bound(this, [=, this](bool isSuccess, const Record& reply, const ResultCode*) {
                if (!isSuccess) return;
                g_NearbyFriendList->clear();
                for (const Record& each : RecordReader("nearby friends", *reply).Objects("1"))
                    g_NearbyFriendList->push_back({each->GetInt("2"), each->GetString("3")});
                g_nNearbyFriendCount = static_cast<int>(g_NearbyFriendList->size());
                g_bNeedUpdateBlueToothFriendList = false;
                goOn();
            }));
    } else then();
}

// Parties.

void NearbyMsgManager::AddPromoteParty(const PromotedParty& party) {
    const auto known = std::ranges::find(g_PromotePartyList, party->m_nPartyId, &PartyNearbyPromoteData::m_nPartyId);
    if (known != g_PromotePartyList.end()) {
        (*known)->m_nPartyMemberCount = party->m_nPartyMemberCount;
        return g_OnChangePartyMember(*known);
    }
    g_PromotePartyList.push_back(party);
    g_OnAddedPromoteParty(party);
}

void NearbyMsgManager::RemovePromoteParty(int partyId) {
    const auto known = std::ranges::find(g_PromotePartyList, partyId, &PartyNearbyPromoteData::m_nPartyId);
    if (known == g_PromotePartyList.end()) return;
    const PromotedParty gone = *known;
    g_PromotePartyList.erase(known);
    g_OnRemovedPromoteParty(gone);
}
