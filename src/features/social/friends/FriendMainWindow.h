#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class FriendTab;
class Kit2dUIToggleButtonGroup;

enum class E_FRIEND_TAP_TYPE : int { MY_FRIEND = 0, ACCEPT_FRIEND = 1, FIND_FRIEND = 2, NEARBY_FRIEND = 3 };

/// The window for friends and friend requests.
class FriendMainWindow : public OrvaneUIPopup {
public:
    void SetTab(E_FRIEND_TAP_TYPE tabType);

    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
    void OnWake() override;

private:
    void OnChangeView();
    void ShowMarks();
    void ChangeView(E_FRIEND_TAP_TYPE tab);

    Ref<Kit2dUIToggleButtonGroup> m_MainTabGroup;
    std::vector<Ref<SceneObject>> inducingIcons;
    std::vector<Ref<FriendTab>> tabs; // in the order of E_FRIEND_TAP_TYPE
    Ref<FriendTab> m_CurrView;
};
