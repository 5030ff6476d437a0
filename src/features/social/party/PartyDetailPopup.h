#pragma once
#include "game/party/PartyRow.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

enum class E_PARTY_DETAIL_POPUP_TYPE : int;

/// A row of the party window: the member, their last known place, and buttons.
class PartyMemberSlot : public PartyRow {
public:
    void Repaint() override;
    void NameFields(Fields& f) override;

protected:
    void OnClickFree() override;

private:
    void OnClickDetail();
    void OnClickKick();
    void OnClickFollow();

    Ref<Kit2dSprite> m_spriteFace;
    Ref<CommonTextLayout> m_textPlace;
    Ref<CommonButton> m_btnKick, m_btnDetail, m_btnFollow;
};

/// The player's party, with everything that members and the leader can do. On the world map, it only lists the members
/// who are on the selected maps.
class PartyDetailPopup : public OrvaneUIPopup {
public:
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    void ShowParty();
    void ListMembersOfMaps();
    void Repaint();
    void OnClickLeave();
    void OnClickChangePartyName();
    void OnClickPromote();

    Ref<CommonTextLayout> m_textPartyName;
    Ref<PartyMemberSlot> m_SlotTemplate;
    Ref<SceneObject> m_trSlotContainer, m_trUnderBtns, m_spriteNearbyIcon;
    Ref<CommonButton> m_btnLeaveParty, m_btnChangePartyName, m_btnPromote, m_btnNearbyPromote;
    std::shared_ptr<Party> m_CurrParty; // null if the player has no party
    E_PARTY_DETAIL_POPUP_TYPE m_ePopupType{};
    std::vector<int> m_nFilterMapList;
    PartyRows slots;
    std::unique_ptr<Handlers> listening, listeningToMaps;
};
