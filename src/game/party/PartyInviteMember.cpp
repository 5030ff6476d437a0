#include "game/party/PartyInviteMember.h"

#include "game/character/player/CharacterManager.h"
#include "game/friends/FriendData.h"
#include "game/friends/PartyNearbyPromoteData.h"
#include "game/guild/GuildMember.h"
#include "game/hub/Channel.h"
#include "game/party/Party.h"
#include "game/party/PartyInviteMemberDataManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/net/SDKManager.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/character/PlayerNames.h"
#include "user/chat/ChatData.h"

PartyInviteMember::PartyInviteMember(const UserCharacterData& character)
    : m_nUid(character.UID), m_nCid(character.CID), m_strName(character.Name()), m_nLevel(character.Level()),
      m_eGender(character.Gender), m_eJobBaseType(character.Job()), m_eInitType(UCD) {
    Init_Event();
}

PartyInviteMember::PartyInviteMember(const FriendData& friendData)
    : m_nUid(friendData.m_nUid), m_nCid(friendData.m_nCid), m_strName(friendData.m_strName),
      m_nLevel(friendData.m_nLevel), m_eGender(friendData.m_eGenderType()), m_eJobBaseType(friendData.m_eJobBaseType()),
      m_eInitType(FRIEND), m_bIsOn(friendData.m_bIsOn()) {
    Init_Event();
}

PartyInviteMember::PartyInviteMember(const GuildMember& member)
    : m_nUid(member.uid), m_nCid(member.cid), m_strName(member.name), m_nLevel(member.level),
      m_eGender(GenderType{member.gender}), m_eJobBaseType(JobBaseType{member.job}), m_eInitType(GUILD),
      m_bIsOn(member.m_bIsOn()) {
    Init_Event();
}

PartyInviteMember::PartyInviteMember(const ChatData& line)
    : m_nUid(line.m_Data.m_nUid), m_nCid(line.m_Data.m_nCid), m_strName(line.m_Data.senderName), m_eInitType(CHAT),
      m_nPartyId(line.m_nPartyId), m_strAccountKey(line.m_strAccountKey) {
    Init_Event();
}

PartyInviteMember::PartyInviteMember(const PartyNearbyPromoteData& party)
    : m_nUid(party.m_nUid), m_nCid(party.m_nCid), m_strName(party.m_strName), m_eInitType(NEARBY_PROMOTE),
      m_nPartyId(party.m_nPartyId), m_strAccountKey(party.m_strAccountKey), m_nServerKey(party.m_nServerKey),
      m_bIsDifferentServer(party.m_nServerKey != SDKManager::Instance()->g_nServerKey) {}

PartyInviteMember::PartyInviteMember(int uid, int cid) : m_nUid(uid), m_nCid(cid), m_eInitType(FRIEND) { Init_Event(); }

PartyInviteMember::PartyInviteMember(int uid, int cid, std::string name, int roomIndex, int partyId,
                                     std::string accountKey, int serverKey)
    : m_nUid(uid), m_nCid(cid), m_strName(std::move(name)), m_eInitType(CUSTOM), m_nRoomIndex(roomIndex),
      m_nPartyId(partyId), m_strAccountKey(std::move(accountKey)), m_nServerKey(serverKey),
      m_bIsDifferentServer(serverKey != -1) {
    Init_Event();
}

std::shared_ptr<PartyInviteMember> PartyInviteMember::Clone() const {
    const std::shared_ptr<PartyInviteMember> copy(new PartyInviteMember);
    copy->m_nUid = m_nUid;
    copy->m_nCid = m_nCid;
    copy->m_strName = m_strName;
    copy->m_eGender = m_eGender;
    copy->m_eJobBaseType = m_eJobBaseType;
    copy->m_eInitType = m_eInitType;
    copy->m_bIsOn = m_bIsOn;
    copy->m_nRoomIndex = m_nRoomIndex;
    copy->m_nPartyId = m_nPartyId;
    copy->m_strAccountKey = m_strAccountKey;
    copy->m_nServerKey = m_nServerKey;
    copy->m_bIsDifferentServer = m_bIsDifferentServer;
    copy->m_CurrBtn = m_CurrBtn;
    return copy;
}

void PartyInviteMember::Init_Event() {
    m_OnResendTimerStart.Add(this, [this] {
        if (!m_CurrBtn) return;
        m_fReSendWaitingTimer = 0;
        m_CurrBtn->SetBlock(true);
    });
    m_OnResendTimerEnd.Add(this, [this] {
        if (m_CurrBtn)
            // the player may have accepted, and then can't be invited
            m_CurrBtn->SetBlock(!PartyInviteMemberDataManager::CheckInviteAble(*this));
    });
}

std::string PartyInviteMember::DecoratedName() const { return PlayerNames::Shown(m_strName, m_nCid); }

std::string PartyInviteMember::GetNameWithLevel() const {
    const std::string level = GameObjectUtils::ColorForm(std::to_string(m_nLevel), HexColor::Yellow);
    return "LV." + level + "  " + ChatText::ShownName(m_strName);
}

void PartyInviteMember::RecordMapIndex() {
    if (const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData()) m_nMapIndex = map->MapIndex;
}

bool PartyInviteMember::CheckSameMap() const { return m_nMapIndex == NextMap().GetMapIndex(); }
