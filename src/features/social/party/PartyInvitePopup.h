#pragma once
#include "game/party/PartyInviteMemberDataManager.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"

class CommonTextLayout;
class Kit2dSprite;
class Kit2dUIToggleButtonGroup;

/// A player who can be invited.
class PartyInviteMemberSlot : public Component {
public:
    void Init(std::shared_ptr<PartyInviteMember> player);
    void NameFields(Fields& f) override;

private:
    void OnClickInvite();
    void OnClickDetail();

    Ref<Kit2dSprite> m_spriteFace, m_spriteJob;
    Ref<CommonTextLayout> m_textName;
    Ref<CommonButton> m_btnInvite, m_btnDetail;
    std::shared_ptr<PartyInviteMember> m_Data;
};

/// The players who can be invited: those around the hero, online friends, and guild members.
class PartyInvitePopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void OnMainTapChange();
    void UpdateMemberList();
    void Repaint();

    Ref<Kit2dUIToggleButtonGroup> m_MainTap;
    RowList<PartyInviteMemberSlot> players;
    Ref<CommonTextLayout> emptyTMesh;
    E_PARTY_INVITE_MEMBER_TYPE m_eCurrTapType{};
    std::array<bool, 3> m_bUpdateKey{}; // tabs whose lists are outdated
    std::unique_ptr<Handlers> listening;
};
