#include "sample/services/SampleNearby.h"

#include "engine/Json.h"
#include "game/character/player/CharacterManager.h"
#include "game/chat/ChattingUI.h"
#include "game/friends/NearbyMsgManager.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/net/SDKManager.h"
#include "user/character/UserCharacterData.h"

using Packet = NearbyMsgManager::Packet;

/// A packet as a phone publishes it: a growing number, the phone's name, and the message.
static std::string From(int cid, int number, Packet type, const Json& message) {
    return std::to_string(number) + "\nphone of " + std::to_string(cid) + "\n" + static_cast<char>(type) +
           message.Dump();
}

void SampleNearby::Start(Listener newListener) {
    listener = std::move(newListener);
    published.clear();
    const auto say = [this](E_NEARBY_STATE state) { listener.onState(std::to_string(static_cast<int>(state))); };
    switch (mood) {
    case Mood::Works: say(E_NEARBY_STATE::NearbySuccess); return LookAround();
    case Mood::Cancels: return say(E_NEARBY_STATE::NearbyPermissionDenied);
    case Mood::Fails: return say(E_NEARBY_STATE::NearbyFail);
    case Mood::Hangs: return;
    }
}

void SampleNearby::Stop() {
    if (next) next->Dispose();
    next = nullptr;
    heard.clear();
    if (air) air->Say("");
}

static PartyNearbyPromoteData PartyOf(const ChatData& line, const UserCharacterData& promoter) {
    PartyNearbyPromoteData party;
    party.m_ePartyLeader_JobBaseType = promoter.Job();
    party.m_nPartyLeader_Level = promoter.Level();
    party.m_strPartyLeader_Name = party.m_strName = promoter.Name();
    party.m_strPartyName = line.m_strPartyName;
    party.m_nPartyMemberCount = line.m_nPartyMemberCount;
    party.m_nCid = promoter.CID;
    party.m_nUid = promoter.UID;
    party.m_nPartyId = line.m_nPartyId;
    party.m_strAccountKey = line.m_strAccountKey;
    party.m_nServerKey = SDKManager::Instance()->g_nServerKey;
    return party;
}

/// The third line of a packet: a character for its type, and the content.
static std::string_view MessageOf(std::string_view packet) {
    return packet.substr(packet.find('\n', packet.find('\n') + 1) + 1);
}

void SampleNearby::LookAround() {
    std::map<std::string, std::string> around;
    const auto chat = BattleFieldUI::Instance()->m_ChattingUI;
    const auto players = isAlone ? std::vector<std::shared_ptr<UserCharacterData>>()
                                 : CharacterManager::Instance()->GetNearbyUserCharacterDatas();
    for (const auto& player : players) {
        const int cid = player->CID;
        const auto account = NearbyAccountData::Of(*player);
        account->m_strDeviceUUID = "phone " + std::to_string(cid); // unique for each phone
        around["player " + std::to_string(cid)] = From(cid, 0, Packet::ACCOUNT, account->ToJson());
        for (const ChatLine& line : chat ? chat->lists.g_MainChatList : ChatLists::Lines())
            if (line->m_eStyleType == E_CHAT_STYLE_TYPE::PROMOTE && line->m_Data.m_nCid == cid)
                around["party " + std::to_string(line->m_nPartyId)] =
                    From(cid, 0, Packet::PROMOTE_PARTY, NearbyMsgManager::PartyMessage(PartyOf(*line, *player)));
    }
    if (air && !isAlone)
        for (const std::string& packet : air->Heard()) {
            const Json party = Json::Parse(MessageOf(packet).substr(1))["m_Data"];
            around["party " + std::to_string(party["m_nPartyId"].AsInt())] = packet;
        }
    for (const auto& [who, packet] : around)
        if (const auto known = heard.find(who); known == heard.end() || known->second != packet)
            listener.onFound(packet);
    for (const auto& [who, packet] : heard)
        if (!around.contains(who)) listener.onLost(packet);
    heard = std::move(around);
    next = GlobalDispatchTimer::Instance()->PushTimerJob([this] { LookAround(); }, 1, this);
}

void SampleNearby::Publish(const std::string& text) {
    published.push_back(text);
    const std::string_view message = MessageOf(text);
    if (air && Packet{message[0]} == Packet::PROMOTE_PARTY) air->Say(text);
    if (isAlone || Packet{message[0]} != Packet::REQUSET_INVITE_FRIEND) return;
    const Json invitation = Json::Parse(message.substr(1));
    const int other = invitation["m_nTargetCid"].AsInt();
    listener.onFound(From(other, ++invitations, Packet::REQUSET_INVITE_FRIEND,
                          Json::Map{{"m_nSenderCid", other}, {"m_nTargetCid", invitation["m_nSenderCid"].AsInt()}}));
}
