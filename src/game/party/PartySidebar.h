#pragma once
#include "game/hud/IBFUI.h"
#include "game/party/PartyRow.h"

enum class E_PARTY_NEARBY_PROMOTE_STATE : int { JOIN = 0, PROMOTE = 1 };

/// A place in the sidebar: a member with their HP, a free place that opens the invitations or, if there is no party, a
/// button to create one.
class PartySidebarSlot : public PartyRow {
public:
    void ShowCreate() {
        Show(nullptr);
        ShowStyle(2);
    }

protected:
    void OnClickFree() override;
};

/// The party in the field's side menu. Shows the hero's party or, during a dungeon, the dungeon's party, which can't be
/// tapped. Below the rows are buttons for the party window and for players nearby.
class PartySidebar : public Component, public IBFUI {
public:
    std::shared_ptr<Party> m_CurrParty; // null if there is no party
    bool m_bPromoting = false;          // uses the phone's search for players nearby

    void Init();
    void SetParty(const std::shared_ptr<Party>& party);
    // call with true if there is no room below the tab, because of a house's door or the joystick
    void StandBesideTab(bool beside);
    void OnClickNearby();
    void BeforeDestroy() override;
    void OnPause(bool paused) override;
    void NameFields(Fields& f) override;

private:
    void OnClickMain();
    void StartNearbyPromote(E_PARTY_NEARBY_PROMOTE_STATE state);
    void OnNearbySuccess();
    Routine StartApi();
    void CloseApi();
    void SetupInitEvents();
    void ClearInitEvents();
    void OnChangedPartyPromoting(bool on);
    void AnnounceAgain();
    bool IsAdvertising() const { return m_bPromoting && m_ePromoteState == E_PARTY_NEARBY_PROMOTE_STATE::PROMOTE; }

    Ref<PartySidebarSlot> m_SlotTemplate;
    Ref<SceneObject> slotHolder;
    Ref<CommonButton> m_btnPartyMain, m_btnPartyNearbyPromote;
    Ref<SceneObject> m_FX_Promote;
    Vector2 belowTab, besideTab;
    PartyRows slots;
    std::unique_ptr<Handlers> listening, listeningToParty;
    E_PARTY_NEARBY_PROMOTE_STATE m_ePromoteState{};
};
