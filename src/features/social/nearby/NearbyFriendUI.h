#pragma once
#include "engine/Routine.h"
#include "features/social/friends/FriendTab.h"
#include "game/friends/NearbyMsgManager.h"

class CommonButton;
class CustomTextMesh;
class CustomUIProgressBar;
class Kit2dSprite;
class Kit2dUIScrollableArea;

/// A player nearby, with a button to invite them or accept their invitation.
class NearbyFriendSlot : public Component {
public:
    using Player = NearbyMsgManager::Player;
    void Init(const Player& record);
    const Player& Data() const { return m_Data; }
    void NameFields(Fields& f) override;

private:
    void Repaint_State();
    void OnClickEvent();
    Player m_Data;
    Ref<Kit2dSprite> m_spriteFace, m_spriteJobIcon;
    Ref<CustomTextMesh> m_textInfo, m_textReward;
    Ref<CommonButton> m_btnState;
    Ref<SceneObject> m_goReward, friendMark; // friendMark replaces the button
};

/// The friend window's tab for players nearby: how many of them have become friends, and a search for more.
class NearbyFriendUI : public FriendTab {
public:
    void RefreshUpdateKey() override;
    void OnWake() override;
    void OnDisable() override { OnToMain(); } // when the player changes the tab or closes the window
    void OnPause(bool paused) override;
    void NameFields(Fields& f) override;

private:
    enum class E_STYLE : int { MAIN = 0, SEARCH = 1 };
    void Repaint();
    void SetStyle(E_STYLE style);
    void OnToSearch();
    void OnNearbySuccess();
    void OnToMain();
    void SetupInitEvents();
    void ClearInitEvents();
    void AddSlot(const std::shared_ptr<NearbyAccountData>& player);
    void ShowHeard();
    void ClearSlotList();
    Routine ShowWaiting();

    Ref<SceneObject> mainStyle, searchStyle;
    Ref<CustomTextMesh> m_textTitle, m_textNerabyFriendCount;
    Ref<CustomUIProgressBar> m_Progress;
    std::vector<Ref<CustomTextMesh>> diaTextList;
    Ref<SceneObject> m_spriteWaiting;
    Ref<Kit2dUIScrollableArea> m_ScrollArea;
    Ref<NearbyFriendSlot> m_SlotTemplate;
    std::vector<Ref<NearbyFriendSlot>> m_SlotList;
    int m_nMaxFriendCount = 10;
    bool isSearching = false;
};
