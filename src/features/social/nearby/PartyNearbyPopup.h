#pragma once
#include "game/friends/NearbyMsgManager.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIScrollableArea;

/// A party advertised by a player nearby.
class PartyNearbySlot : public Component {
public:
    void Init(const NearbyMsgManager::PromotedParty& party);
    void Repaint();
    const NearbyMsgManager::PromotedParty& Data() const { return m_Data; }
    void NameFields(Fields& f) override;

private:
    void OnClickJoin();
    NearbyMsgManager::PromotedParty m_Data;
    Ref<Kit2dSprite> m_spriteJobIcon;
    Ref<CustomTextMesh> m_textInfo, m_textPartyName, m_textMemberCount;
    Ref<CommonButton> m_btnJoin;
};

/// The parties advertised by players nearby. The popup closes when the search ends, and closing it ends the search.
class PartyNearbyPopup : public OrvaneUIPopup {
public:
    void OnWake() override;
    void OnPause(bool paused) override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    void AddSlot(const NearbyMsgManager::PromotedParty& party);
    void ClearSlotList();
    Ref<Kit2dUIScrollableArea> m_MainScroll;
    Ref<PartyNearbySlot> m_SlotTemplate;
    std::vector<Ref<PartyNearbySlot>> m_SlotList;
};
