#pragma once
#include "features/social/friends/FriendSlotBase.h"
#include "features/social/friends/FriendTab.h"

class CommonButton;
class CustomInputText;

/// A player who can be asked for friendship, unless already a friend or already asked.
class RecommendFriendSlot : public FriendSlotBase {
public:
    void ShowWhetherFriend(bool isFriend);
    void ShowWhetherAsked();
    bool IsFriend() const;
    bool CanBeAsked() const;
    void NameFields(Fields& f) override;

private:
    void OnAskFriendShip();
    Ref<SceneObject> askFriendship, askedMark, friendMark;
};

/// Players whom the server recommends, or the result of a search.
class FindFriends : public FriendTab {
public:
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void FindFriendByName();
    void AskAllButton();
    void Repaint_TotalFriend();
    void Show(const std::vector<Friend>& players);
    void MarkFriends();

    FriendSlots<RecommendFriendSlot> slots;
    Ref<CustomInputText> inputName;
    Ref<CommonButton> m_btnSearch, askAllButton;
    Ref<CustomTextMesh> friendNum;
};
