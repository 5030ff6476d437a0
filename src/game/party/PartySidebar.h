#pragma once
#include "game/hud/IBFUI.h"
#include "game/party/PartyRow.h"

enum class E_PARTY_NEARBY_PROMOTE_STATE : int { JOIN = 0, PROMOTE = 1 };

/// A place in the sidebar: a member with his health, a free place that leads to the invitations or, while there is no
/// party, the one that makes one.
class PartySidebarSlot : public PartyRow {
public:
    void ShowCreate() {
        Show(nullptr);
        ShowStyle(2);
    }

protected:
    void OnClickFree() override;
};

/// The party on the field's side menu. It shows the own one or, while a dungeon runs, that one's, where it can't be
/// touched. Below the rows are the way to the party's window and that to players nearby.
class PartySidebar : public Component, public IBFUI {
public:
    std::shared_ptr<Party> m_CurrParty; // null: none
    bool m_bPromoting = false;          // it uses the phone's search for others nearby

    void Init();
    void SetParty(const std::shared_ptr<Party>& party);
    void StandBesideTab(bool beside); // where there is no room below it: a house's door, or the pad below the minimap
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
