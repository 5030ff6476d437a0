// Advertises the hero's party to players nearby.
#include "game/friends/NearbyMsgManager.h"
#include "game/party/Party.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/net/SDKManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/chat/ChatData.h"

PartyNearbyPromoteData::PartyNearbyPromoteData(const Party& party, std::string accountKey, int serverKey)
    : m_ePartyLeader_JobBaseType(party.m_PartyLeader->m_eJobBaseType),
      m_nPartyLeader_Level(party.m_PartyLeader->m_nLevel), m_strPartyLeader_Name(party.m_PartyLeader->m_strName),
      m_strPartyName(party.m_strPartyName), m_nPartyMemberCount(party.m_nPartyMemberCount()),
      m_nPartyId(party.m_nPartyId), m_strAccountKey(std::move(accountKey)), m_nServerKey(serverKey) {
    if (const auto own = FindOwnData()) {
        m_nCid = own->CID;
        m_nUid = own->UID;
        m_strName = own->Name();
    }
}

std::string PartyNearbyPromoteData::GetInfoString() const {
    const std::string level =
        GameObjectUtils::ColorForm("LV." + std::to_string(m_nPartyLeader_Level), HexColor::Yellow);
    return level + " " + ChatText::ShownName(m_strPartyLeader_Name);
}

void NearbyMsgManager::PromoteParty(const std::shared_ptr<Party>& party) {
    if (!party || !party->m_PartyLeader) return;
    const SDKManager& sdk = *SDKManager::Instance();
    const PartyNearbyPromoteData data(*party, SDKManager::Instance()->UserSdkInfo()->LoginID(), sdk.g_nServerKey);
    Publish(Packet::PROMOTE_PARTY, PartyMessage(data));
    g_OnChangedPartyPromoting(true);
}
