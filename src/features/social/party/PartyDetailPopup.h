#pragma once
#include "game/party/PartyRow.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

enum class E_PARTY_DETAIL_POPUP_TYPE : int;

/// A place in the party's window: where a member was last seen, and what can be done with him.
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

/// The own party with all that its members and its leader can do. On the world map it only lists the members who are in
/// the chosen maps.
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
    std::shared_ptr<Party> m_CurrParty; // null: none
    E_PARTY_DETAIL_POPUP_TYPE m_ePopupType{};
    std::vector<int> m_nFilterMapList;
    PartyRows slots;
    std::unique_ptr<Handlers> listening, listeningToMaps;
};
