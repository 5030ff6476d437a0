/*
 * The popup lists promoted parties, beginning with those that the manager already knows. After
 * that, the manager's signals add, repaint and remove rows, which are found by party id. A row
 * keeps its party's record and builds the join request from it. Expiry or the end of the search
 * closes the popup, and its destruction stops the search.
 */
#include "features/social/nearby/PartyNearbyPopup.h"

#include "game/Window.h"
#include "game/party/PartyManager.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "user/chat/ChatData.h"

COMPONENT(PartyNearbySlot);
COMPONENT(PartyNearbyPopup);

static constexpr int MostMembers = 4;

void PartyNearbySlot::NameFields(Fields& f) {
    f("m_spriteJobIcon", m_spriteJobIcon);
    f("m_textInfo", m_textInfo);
    f("m_textPartyName", m_textPartyName);
    f("m_textMemberCount", m_textMemberCount);
    f("m_btnJoin", m_btnJoin);
}

void PartyNearbySlot::Init(const NearbyMsgManager::PromotedParty& party) {
    m_Data = party;
    m_btnJoin->Init(this, &PartyNearbySlot::OnClickJoin);
    Repaint();
}

void PartyNearbySlot::Repaint() {
    GameObjectUtils::SetJobIcon(m_spriteJobIcon, m_Data->m_ePartyLeader_JobBaseType);
    m_textInfo->SetText(m_Data->GetInfoString());
    m_textPartyName->SetText(ChatText::ShownName(m_Data->m_strPartyName));
    m_textMemberCount->SetText(Format("{0}/{1}", m_Data->m_nPartyMemberCount, MostMembers));
    // A party of 3 shows 3/4 and can be joined, while 4/4 blocks the button.
    m_btnJoin->SetBlock(m_Data->m_nPartyMemberCount >= MostMembers);
}

void PartyNearbySlot::OnClickJoin() {
    // Builds an invitation from the promoted party, so that joining uses the same request as
    // accepting an invitation.
    PartyManager::Instance()->Request_AcceptParty(std::make_shared<PartyInviteMember>(*m_Data));
}

void PartyNearbyPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("m_MainScroll", m_MainScroll);
    f("m_SlotTemplate", m_SlotTemplate);
}

void PartyNearbyPopup::OnWake() {
    NearbyMsgManager& nearby = *NearbyMsgManager::Instance();
    // Gives the end of the list if the party has no row. The handlers below hold a copy, because
    // they run after OnWake has returned.
    const auto slotOf = [this](const auto& party) {
        return std::ranges::find_if(m_SlotList, [&](const Ref<PartyNearbySlot>& each) {
            return each->Data()->m_nPartyId == party->m_nPartyId;
        });
    };
    nearby.g_OnAddedPromoteParty.Add(this, &PartyNearbyPopup::AddSlot);
    nearby.g_OnRemovedPromoteParty.Add(this, [=, this](const auto& party) {
        const auto slot = slotOf(party);
        // The party may have no row, since a pause clears the list.
        if (slot == m_SlotList.end()) return;
        // The object goes first, while the iterator still points to its row; erase makes the
        // iterator invalid.
        Destroy(Ref(&(*slot)->Object()));
        m_SlotList.erase(slot);
    });
    nearby.g_OnChangePartyMember.Add(this, [=, this](const auto& party) {
        if (const auto slot = slotOf(party); slot != m_SlotList.end()) (*slot)->Repaint();
        else AddSlot(party); // the list was cleared while the app was in the background
    });
    nearby.g_OnExpired.Add(this, &PartyNearbyPopup::CloseIfNotDestoried);
    nearby.g_OnStopNearby.Add(this, &PartyNearbyPopup::CloseIfNotDestoried);
    for (const auto& each : nearby.g_PromotePartyList) AddSlot(each);
}

void PartyNearbyPopup::AddSlot(const NearbyMsgManager::PromotedParty& party) {
    m_SlotList.push_back(Instantiate(m_SlotTemplate, m_MainScroll->contentContainer));
    m_SlotList.back()->Init(party);
}

void PartyNearbyPopup::ClearSlotList() {
    for (const auto& each : std::exchange(m_SlotList, {})) Destroy(Ref(&each->Object()));
}

void PartyNearbyPopup::OnPause(bool paused) {
    // A return to the app adds no rows here. They come back through the signals for added parties
    // and changed members.
    if (paused && !NearbyMsgManager::Instance()->NeedInitApi()) ClearSlotList();
}

void PartyNearbyPopup::OnDestroy() {
    const auto nearby = NearbyMsgManager::Instance();
    if (nearby) {
        // Has to come before StopNearby. If that call raises the signal, it would otherwise ask a
        // popup that is already being destroyed to close.
        nearby->g_OnStopNearby.RemoveOwner(this);
        nearby->StopNearby();
    }
    OrvaneUIPopup::OnDestroy();
}
