#include "features/social/party/PartyInvitePopup.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/friends/FriendManager.h"
#include "game/guild/GuildManager.h"
#include "game/party/PartyManager.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "user/requests/Game_Popup_FriendDetail.h"

COMPONENT(PartyInviteMemberSlot);
COMPONENT(PartyInvitePopup);

using enum E_PARTY_INVITE_MEMBER_TYPE;

// In the order of the tabs.
static constexpr struct { int name, whenEmpty; } tabs[] = {{262361, 264149}, {260937, 264150}, {260070, 264151}};

void PartyInviteMemberSlot::NameFields(Fields& f) {
    f("m_spriteFace", m_spriteFace);
    f("m_spriteJob", m_spriteJob);
    f("m_textName", m_textName);
    f("m_btnInvite", m_btnInvite);
    f("m_btnDetail", m_btnDetail);
}

void PartyInviteMemberSlot::Init(std::shared_ptr<PartyInviteMember> player) {
    m_Data = std::move(player);
    m_btnInvite->Init(this, &PartyInviteMemberSlot::OnClickInvite);
    m_btnDetail->Init(this, &PartyInviteMemberSlot::OnClickDetail);
    m_btnInvite->SetText(ButtonTexts::Invite);
    GameObjectUtils::SetFaceIcon(m_spriteFace, m_Data->m_eJobBaseType, m_Data->m_eGender);
    GameObjectUtils::SetJobIcon(m_spriteJob, m_Data->m_eJobBaseType);
    m_textName->SetText(m_Data->GetNameWithLevel());
    PartyInviteMemberDataManager::ShowOn(m_btnInvite, m_Data);
}

void PartyInviteMemberSlot::OnClickInvite() { PartyManager::Instance()->Request_InviteParty(m_Data); }

void PartyInviteMemberSlot::OnClickDetail() {
    Game_Popup_FriendDetail::Open(m_Data->m_nUid, m_Data->m_nCid, m_Data->m_strName);
}

void PartyInvitePopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    players.NameFields(f, "m_MainScrollArea", "m_SlotTemplate");
    f("m_MainTap", m_MainTap);
    f("emptyTMesh", emptyTMesh);
}

void PartyInvitePopup::SetScreen(const OpenRequest&) {
    m_bUpdateKey.fill(true);
    listening = std::make_unique<Handlers>();
    FriendManager::Instance()->m_OnlineFriendList.RefreshUpdateKey();
    PartyManager::Instance()->g_OnClientJoinPartyMember.Add(listening.get(), [this](const auto& member) {
        if (member->m_bIsClientCharacter()) return;
        m_bUpdateKey[static_cast<size_t>(m_eCurrTapType)] = true; // this player can't be invited any more
        Repaint();
    });
    const auto refreshed = [this](E_PARTY_INVITE_MEMBER_TYPE tab) {
        return [this, tab] {
            m_bUpdateKey[static_cast<size_t>(tab)] = true;
            if (m_eCurrTapType == tab) Repaint();
        };
    };
    FriendManager::Instance()->m_OnlineFriendList.OnUpdateList.Add(listening.get(), refreshed(FRIENDS));
    GuildManager::Instance()->OnUpdateOnlineGuildMemberList.Add(listening.get(), refreshed(GUILD));
    FriendManager::Instance()->OnBefriended.Add(listening.get(), [] {
        auto& online = FriendManager::Instance()->m_OnlineFriendList;
        online.RefreshUpdateKey();
        online.TryUpdate();
    });

    for (int i = 0; i < std::ssize(tabs); i++) m_MainTap->SetText(i, tabs[i].name);
    m_MainTap->SetBlock(static_cast<int>(GUILD), !GuildManager::Instance()->g_ClientHasGuild());
    m_MainTap->OnChange.RemoveOwner(this);
    m_MainTap->OnChange.Add(this, [this](auto&&...) { OnMainTapChange(); });
    OnMainTapChange();
}

void PartyInvitePopup::OnMainTapChange() {
    m_eCurrTapType = E_PARTY_INVITE_MEMBER_TYPE{std::max(0, m_MainTap->SelectedIndex())};
    UpdateMemberList();
}

/// Shows the list as it is, and requests a new one if it is outdated.
void PartyInvitePopup::UpdateMemberList() {
    const bool isOld = m_bUpdateKey[static_cast<size_t>(m_eCurrTapType)];
    Repaint();
    if (!isOld) return;
    if (m_eCurrTapType == GUILD) GuildManager::Instance()->TryUpdateOnlineList();
    if (m_eCurrTapType == FRIENDS) FriendManager::Instance()->m_OnlineFriendList.TryUpdate();
}

void PartyInvitePopup::Repaint() {
    if (std::exchange(m_bUpdateKey[static_cast<size_t>(m_eCurrTapType)], false))
        PartyInviteMemberDataManager::UpdateMemberList(m_eCurrTapType);
    players.Show(PartyInviteMemberDataManager::g_PartyInviteMemberDic().at(m_eCurrTapType));
    const int whenEmpty = tabs[static_cast<size_t>(m_eCurrTapType)].whenEmpty;
    emptyTMesh->SetText(players.rows.empty() ? cText::GetText(whenEmpty) : "");
}
