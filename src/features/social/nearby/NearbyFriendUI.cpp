/*
 * The tab switches between a main view with the friend count and the rewards, and a search view
 * that lists players as the manager reports them. A search first initializes the manager if
 * needed; success then opens the search view, fills the list and starts the routine that joins the
 * player. Going back, a failed start, expiry and disabling the tab all end in OnToMain, which
 * undoes this. Each slot keeps one player's record and repaints its button when the friend state
 * changes.
 */
#include "features/social/nearby/NearbyFriendUI.h"

#include "engine/Clock.h"
#include "game/Window.h"
#include "ground/core/util/ShareOf.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/data/texts/FilledText.h"
#include "ground/net/Protocol.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/ProgressBars.h"

COMPONENT(NearbyFriendSlot);
COMPONENT(NearbyFriendUI);

static constexpr int TextTitle = 263033, TextCount = 263034, TextDia = 262995, TextReward = 263018;
// The amounts match the texts of diaTextList by position. OnWake stops at the shorter of the two,
// so a layout with three texts shows 10, 20 and 30.
static constexpr int rewardDiaArray[] = {10, 20, 30, 50, 100};

static NearbyMsgManager& Nearby() { return *NearbyMsgManager::Instance(); }

static std::string WithDia(int textId, int dia) { return FilledText(textId, {{ReplacingValueType::DIA, dia}}); }

// A player.

void NearbyFriendSlot::NameFields(Fields& f) {
    f("m_spriteFace", m_spriteFace);
    f("m_spriteJobIcon", m_spriteJobIcon);
    f("m_textInfo", m_textInfo);
    f("m_textReward", m_textReward);
    f("m_btnState", m_btnState);
    f("m_goReward", m_goReward);
    f("friendMark", friendMark);
}

void NearbyFriendSlot::Init(const Player& record) {
    m_Data = record;
    record->m_OnChangeFriendState.Add(this, &NearbyFriendSlot::Repaint_State);
    m_btnState->Init(this, &NearbyFriendSlot::OnClickEvent);
    GameObjectUtils::SetFaceIcon(m_spriteFace, record->m_nJobBaseType, record->m_nGenderType);
    GameObjectUtils::SetJobIcon(m_spriteJobIcon, record->m_nJobBaseType);
    m_textInfo->SetText(record->GetInfoString());
    m_textReward->SetText(WithDia(TextReward, BasisDataManager::Instance()->GetInt(BasisType::BLUETOOTH_GET_DIA)));
    m_goReward->SetActive(!Nearby().CheckAlreadyGetFriendReward(*record));
    Repaint_State();
}

// Runs at Init and after each change of the friend state. ALREADY_FRIEND has no caption, so the
// lookup must stay behind the isFriend test. A WAITING player keeps a visible button that can't be
// pressed.
void NearbyFriendSlot::Repaint_State() {
    using enum E_NEARBY_FRIEND_INVITE_STATE;
    static constexpr int captions[] = {263102, 263103, 263104}; // indexed by state
    const auto state = m_Data->m_eFriendState();
    const bool isFriend = state == ALREADY_FRIEND;
    friendMark->SetActive(isFriend);
    m_btnState->SetActive(!isFriend);
    if (!isFriend) m_btnState->SetText(captions[static_cast<size_t>(state)]);
    m_btnState->SetBlock(isFriend || state == WAITING);
}

void NearbyFriendSlot::OnClickEvent() {
    using enum E_NEARBY_FRIEND_INVITE_STATE;
    // NONE sends an invitation, and INVITED accepts one unless a request is still under way. The
    // other states do nothing.
    if (m_Data->m_eFriendState() == NONE) Nearby().InviteFriend(m_Data->m_nCid);
    else if (m_Data->m_eFriendState() == INVITED && !Protocol::REQUEST_BLUETOOTH_FRIEND->IsRequesting())
        Nearby().AcceptFriend(m_Data->m_nCid, true);
}

// Tab.

void NearbyFriendUI::NameFields(Fields& f) {
    f("mainStyle", mainStyle);
    f("searchStyle", searchStyle);
    f("m_textTitle", m_textTitle);
    f("m_textNerabyFriendCount", m_textNerabyFriendCount);
    f("m_Progress", m_Progress);
    f("diaTextList", diaTextList);
    f("m_spriteWaiting", m_spriteWaiting);
    f("m_ScrollArea", m_ScrollArea);
    f("m_SlotTemplate", m_SlotTemplate);
    f("m_nMaxFriendCount", m_nMaxFriendCount);
    f.Action("OnToSearch", &NearbyFriendUI::OnToSearch);
    f.Action("OnToMain", &NearbyFriendUI::OnToMain);
}

void NearbyFriendUI::OnWake() {
    for (size_t i = 0; i < std::min(std::size(rewardDiaArray), diaTextList.size()); i++)
        diaTextList[i]->SetText(WithDia(TextDia, rewardDiaArray[i]));
    // Unlike the handlers of SetupInitEvents, these stay registered when a search ends.
    Nearby().g_OnAddedUser.Add(this, &NearbyFriendUI::AddSlot);
    Nearby().g_OnRemovedUser.Add(this, [this](const auto& player) {
        // Destroys the row's object within the predicate, so that the scene and the list lose the
        // row in the same pass. Players are matched by m_nCid.
        std::erase_if(m_SlotList, [&](const Ref<NearbyFriendSlot>& each) {
            if (each->Data()->m_nCid != player->m_nCid) return false;
            Destroy(Ref(&each->Object()));
            return true;
        });
    });
    Nearby().g_OnExpired.Add(this, &NearbyFriendUI::OnToMain);
    SetStyle(E_STYLE::MAIN);
}

void NearbyFriendUI::RefreshUpdateKey() {
    // Paints at once with the count at hand, then again from the callback, when the count may have
    // changed.
    Repaint();
    Nearby().WithFriends(Bound(this, [this] { Repaint(); }));
}

void NearbyFriendUI::Repaint() {
    const int count = Nearby().g_nNearbyFriendCount;
    m_textTitle->SetText(cText::GetText(TextTitle));
    m_textNerabyFriendCount->SetText(FilledText(TextCount, {{ReplacingValueType::COUNT, count}}));
    m_Progress->SetValue(count > 1 ? ShareOf(count, m_nMaxFriendCount) : 0);
}

void NearbyFriendUI::SetStyle(E_STYLE style) {
    mainStyle->SetActive(style == E_STYLE::MAIN);
    searchStyle->SetActive(style == E_STYLE::SEARCH);
}

void NearbyFriendUI::AddSlot(const std::shared_ptr<NearbyAccountData>& player) {
    m_SlotList.push_back(Instantiate(m_SlotTemplate, m_ScrollArea->contentContainer));
    m_SlotList.back()->Init(player);
}

/// Adds all players found so far, including those found before this list was open or while the app was in the
/// background.
void NearbyFriendUI::ShowHeard() {
    // Players who came in through g_OnAddedUser already have a row and would appear twice without
    // this.
    ClearSlotList();
    for (const auto& player : Nearby().g_NearbyUserList) AddSlot(player);
}

void NearbyFriendUI::ClearSlotList() {
    // The member list is already empty when the first row is destroyed. Rows that no longer exist
    // are skipped.
    for (const auto& each : std::exchange(m_SlotList, {}))
        if (each) Destroy(Ref(&each->Object()));
}

// Searching.

void NearbyFriendUI::SetupInitEvents() {
    // Removes earlier handlers first, so that a second tap on search or a return to the app
    // doesn't register them twice.
    ClearInitEvents();
    Nearby().g_OnNearbySuccess.Add(this, &NearbyFriendUI::OnNearbySuccess);
    Nearby().g_OnNearbyFail.Add(this, &NearbyFriendUI::OnToMain);
}

void NearbyFriendUI::ClearInitEvents() {
    Nearby().g_OnNearbySuccess.RemoveOwner(this);
    Nearby().g_OnNearbyFail.RemoveOwner(this);
}

void NearbyFriendUI::OnToSearch() {
    // With nothing to initialize, no success signal is awaited, so its handler is called directly.
    if (!Nearby().NeedInitApi()) return OnNearbySuccess();
    SetupInitEvents();
    Nearby().Init("");
}

void NearbyFriendUI::OnNearbySuccess() {
    ClearInitEvents();
    // Has to be set before the routine reaches its loop, which ends as soon as the flag is false.
    isSearching = true;
    Nearby().StartSubscription();
    SetStyle(E_STYLE::SEARCH);
    ShowHeard();
    // Success can be reported again after a return to the app. A routine left over from before
    // would join the player a second time and turn the same icon.
    StopAllRoutines();
    StartRoutine(ShowWaiting());
}

/// After a second, announces the player's hero to others, and rotates the waiting icon once every 1.5 seconds.
Routine NearbyFriendUI::ShowWaiting() {
    constexpr float round = 1.5f;
    co_yield Yield{Yield::Until::Seconds, 1};
    Nearby().JoinUser();
    // The remainder carries over into the next turn, so no time is lost: 1.49 plus a frame of 0.03
    // seconds continues at 0.02.
    for (float timer = 0; isSearching; timer = std::fmod(timer + Clock::DeltaTime(), round)) {
        const float share = timer / round;
        // Eases each turn in and out. A quarter of the time gives 0.0625 * 2.5 = 0.156 of the
        // turn, about -56 degrees, while half of the time gives exactly -180.
        m_spriteWaiting->SetLocalRotation(Quaternion::Euler(0, 0, -360 * share * share * (3 - 2 * share)));
        co_yield nullptr;
    }
}

void NearbyFriendUI::OnToMain() {
    const auto nearby = NearbyMsgManager::Instance();
    if (!nearby) return; // the app is closing
    ClearInitEvents();
    StopAllRoutines();
    ClearSlotList();
    SetStyle(E_STYLE::MAIN);
    // OnToMain may run when no search is on, for instance when the tab is disabled, and then there
    // is nothing to stop. The flag is cleared before StopNearby, so a signal raised by that call
    // can't stop the search twice.
    if (std::exchange(isSearching, false)) nearby->StopNearby();
}

void NearbyFriendUI::OnPause(bool paused) {
    if (Nearby().NeedInitApi()) return;
    // Only the rows go. isSearching stays set, which tells the return to the app to fill the list
    // again.
    if (paused) return ClearSlotList();
    SetupInitEvents();
    if (isSearching) ShowHeard();
}
