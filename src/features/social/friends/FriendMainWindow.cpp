#include "features/social/friends/FriendMainWindow.h"

#include "features/social/friends/FriendTab.h"
#include "game/friends/FriendManager.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "user/badges/InducingObject.h"

COMPONENT(FriendMainWindow);

using enum E_FRIEND_TAP_TYPE;

static std::array<bool, 3>& Marks() { return *FriendManager::Instance()->doInducing; } // indexed by tab

void FriendMainWindow::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("m_MainTabGroup", m_MainTabGroup);
    f("inducingIcons", inducingIcons);
    f("tabs", tabs);
}

void FriendMainWindow::OnWake() {
    m_MainTabGroup->OnChange.Add(this, [this](auto&&) { OnChangeView(); });
    Follow(this, [] { return Marks(); }, &FriendMainWindow::ShowMarks); // loading a list may reveal new requests
    OnClose.Add(this, [] { InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::COMMUNITY); });
    const auto contents = CustomConfig::ContentsActivationSetting();
    const bool hasNearby = contents && contents->OpenBlutooth() && tabs.size() > static_cast<size_t>(NEARBY_FRIEND);
    m_MainTabGroup->ToggleBtns().back()->Object().SetActive(hasNearby);
}

void FriendMainWindow::SetScreen(const OpenRequest& data) {
    FriendManager::Instance()->m_LastSearchedFriend = nullptr;
    SetTab(data && data->screen == UIScreen::GAME_POPUP_FRIEND_BLUETOOTH ? NEARBY_FRIEND : MY_FRIEND);
    TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::Friend, false);
}

void FriendMainWindow::SetTab(E_FRIEND_TAP_TYPE tab) {
    const int index = static_cast<int>(tab);
    if (m_MainTabGroup->SelectedIndex() == index) OnChangeView();
    else m_MainTabGroup->SetSelectedIndex(index);
}

void FriendMainWindow::OnChangeView() {
    ShowMarks();
    ChangeView(E_FRIEND_TAP_TYPE(std::max(0, m_MainTabGroup->SelectedIndex())));
}

void FriendMainWindow::ShowMarks() {
    const auto tab = static_cast<size_t>(std::max(0, m_MainTabGroup->SelectedIndex()));
    if (tab < Marks().size()) Marks()[tab] = false; // the player has opened this tab
    for (size_t i = 0; i < inducingIcons.size(); i++) inducingIcons[i]->SetActive(Marks()[i]);
}

void FriendMainWindow::ChangeView(E_FRIEND_TAP_TYPE tab) {
    if (m_CurrView) m_CurrView->Object().SetActive(false);
    m_CurrView = static_cast<size_t>(tab) < tabs.size() ? tabs[static_cast<size_t>(tab)] : tabs.front();
    m_CurrView->Object().SetActive(true);
    m_CurrView->RefreshUpdateKey();
}
