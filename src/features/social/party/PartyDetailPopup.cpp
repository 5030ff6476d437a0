/*
 * The request chooses one of two forms: the full party window with its buttons, or a plain list of
 * the members on certain maps. SetScreen stores the request, registers the shared handlers, lets
 * ShowParty or ListMembersOfMaps build the rows, and then repaints. The buttons only send requests
 * through PartyManager, and the signals of the manager and the party bring the results back to the
 * window. The handlers are in two sets: listening is renewed by each SetScreen, listeningToMaps by
 * each rebuild of the plain list.
 */
#include "features/social/party/PartyDetailPopup.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/friends/NearbyMsgManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/party/PartyManager.h"
#include "game/party/PartySidebar.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/util/HexColor.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/SocialValues.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/text/CommonTextLayout.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/chat/ChatData.h"
#include "user/requests/Game_Popup_FriendDetail.h"
#include "user/requests/Game_Popup_Party_Detail.h"
#include "user/requests/PartyWindows.h"

COMPONENT(PartyMemberSlot);
COMPONENT(PartyDetailPopup);

using enum E_PARTY_DETAIL_POPUP_TYPE;

static constexpr int RenameHintText = 262350, NoPartyText = 262354, LeaveNoneText = 262355, RenameText = 262356,
                     ToAllText = 919547, AdvertiseNearbyText = 919548, LeaveText = 262358;
static constexpr int NotToBeFollowedMap = 50001, LongestPartyName = 16;

// Members.

void PartyMemberSlot::NameFields(Fields& f) {
    PartyRow::NameFields(f);
    f("m_spriteFace", m_spriteFace);
    f("m_textPlace", m_textPlace);
    f("m_btnKick", m_btnKick);
    f("m_btnDetail", m_btnDetail);
    f("m_btnFollow", m_btnFollow);
    f.Action("OnClickDetail", &PartyMemberSlot::OnClickDetail);
    f.Action("OnClickKick", &PartyMemberSlot::OnClickKick);
    f.Action("OnClickFollow", &PartyMemberSlot::OnClickFollow);
}

void PartyMemberSlot::Repaint() {
    PartyRow::Repaint();
    // A row without a member is finished here, since everything below reads m_CurrMember.
    if (!m_CurrMember) return;
    const bool isOther = !m_CurrMember->m_bIsClientCharacter();
    GameObjectUtils::SetFaceIcon(m_spriteFace, m_CurrMember->m_eJobBaseType, m_CurrMember->m_eGender);
    // A member who is away has a place text even without a map name. For the others, an empty map
    // name means that the place isn't known, and the text stays empty.
    const bool isKnown = m_CurrMember->isAway || !m_CurrMember->m_strLastMapName.empty();
    m_textPlace->SetText(isKnown ? m_CurrMember->GetPlaceString() : "");
    m_btnFollow->SetActive(isOther);
    // Following needs both a known location and a member who isn't away. The player's own row has
    // no such button at all.
    m_btnFollow->SetBlock(!isLocated || m_CurrMember->isAway);
    m_btnKick->SetActive(isOther && PartyManager::Instance()->g_bIsClientPartyLeader());
}

void PartyMemberSlot::OnClickFree() {
    if (const auto popup =
            As<OrvaneUIPopup>(OrvaneUIManager::OpenUIControl(std::make_shared<Game_Popup_Party_Invite>())))
        popup->HideBlind();
}

void PartyMemberSlot::OnClickDetail() {
    using enum Game_Popup_FriendDetail::PopupType;
    Game_Popup_FriendDetail::Open(m_CurrMember->m_nUid, m_CurrMember->m_nCid, m_CurrMember->m_strName,
                                  m_CurrMember->m_bIsClientCharacter() ? CurrPlayerCharacter : Default);
}

void PartyMemberSlot::OnClickKick() {
    constexpr int sureText = 919549;
    // Keeps the member rather than the row, because the row may show somebody else by the time the
    // player answers.
    const auto yes = [member = m_CurrMember] { PartyManager::Instance()->Request_KickParty(member); };
    OrvaneUIManager::YesNoPopup(
        FilledText(sureText, {{ReplacingValueType::USER_NAME, CustomTextMesh::StripSymbols(m_CurrMember->m_strName)}}),
        yes);
}

void PartyMemberSlot::OnClickFollow() {
    // Refuses before anything has changed, so the window stays open and the player can choose
    // another member.
    if (m_CurrMember->m_nLastMapIndex == NotToBeFollowedMap) {
        OrvaneUIManager::YesPopup(RefusalTexts::NoHouseWhileFollowing);
        return;
    }
    // The row is part of the popup that closes next, so its member is used first.
    PartyManager::Instance()->StartFollowing(m_CurrMember);
    Object().GetInParents<PartyDetailPopup>()->ClosePanel();
    CommonUtil::CloseUIByType(UIControlType::WINDOW_WORLDMAP); // this popup may have been opened from the world map
}

// Window.

void PartyDetailPopup::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("m_textPartyName", m_textPartyName);
    f("m_SlotTemplate", m_SlotTemplate);
    f("m_trSlotContainer", m_trSlotContainer);
    f("m_trUnderBtns", m_trUnderBtns);
    f("m_spriteNearbyIcon", m_spriteNearbyIcon);
    f("m_btnLeaveParty", m_btnLeaveParty);
    f("m_btnChangePartyName", m_btnChangePartyName);
    f("m_btnPromote", m_btnPromote);
    f("m_btnNearbyPromote", m_btnNearbyPromote);
}

void PartyDetailPopup::SetScreen(const OpenRequest& data) {
    const auto& request = RequestAs<Game_Popup_Party_Detail>(data);
    m_CurrParty = request.m_TargetParty;
    m_ePopupType = request.m_ePopupType;
    m_nFilterMapList = request.m_nMapList;
    m_trUnderBtns->SetActive(m_ePopupType == PARTY_DETAIL);
    // Must exist before the lines below and ShowParty, which register their handlers under it. A
    // second SetScreen replaces the set of the first.
    listening = std::make_unique<Handlers>();
    PartyManager::Instance()->g_OnClientPartyDestroy.Add(listening.get(), [this] { ClosePanel(); });
    if (m_CurrParty) m_CurrParty->m_OnChangePartyName.Add(listening.get(), [this](auto&&...) { Repaint(); });
    if (m_ePopupType == PARTY_DETAIL) ShowParty();
    else ListMembersOfMaps();
    Repaint();
}

// Prepares what the plain list does without: the buttons, the signals that affect them, and a row
// for each possible place in the party.
void PartyDetailPopup::ShowParty() {
    const auto parties = PartyManager::Instance();
    const auto sidebar = BattleFieldUI::Instance()->m_PartySidebar;
    const auto contents = CustomConfig::ContentsActivationSetting();
    m_btnLeaveParty->Init(this, &PartyDetailPopup::OnClickLeave);
    m_btnChangePartyName->Init(this, &PartyDetailPopup::OnClickChangePartyName);
    m_btnPromote->Init(this, &PartyDetailPopup::OnClickPromote);
    // Needs the sidebar, the settings and the activated feature. The settings may be null, so they
    // are tested before the call.
    m_btnNearbyPromote->SetActive(sidebar && contents && contents->OpenBlutooth());
    // The sidebar handles the tap itself, as it also holds the m_bPromoting state that Repaint
    // reads.
    if (sidebar) m_btnNearbyPromote->Init(sidebar.Get(), &PartySidebar::OnClickNearby);
    parties->g_OnUpdatedPromoteKey.Add(listening.get(), [this] { Repaint(); });
    NearbyMsgManager::Instance()->g_OnChangedPartyPromoting.Add(listening.get(), [this](bool) { Repaint(); });

    // The number of rows doesn't depend on the size of the party, so free places get a row too,
    // from which the player can open the invite window.
    slots.Make(m_SlotTemplate, m_trSlotContainer, Constants::D_PARTY_MEMBER_MAX);
    slots.Show(m_CurrParty);
    if (m_CurrParty) m_CurrParty->m_OnChangePartyLeader.Add(listening.get(), [this](auto&&...) { Repaint(); });
    parties->Request_UpdatePartyMapInfo(parties->g_ClientParty); // the reply determines which members can be followed
}

// Serves as both the first build and the later updates. Once no member is left on the selected
// maps, the popup closes.
void PartyDetailPopup::ListMembersOfMaps() {
    const auto members = PartyManager::FilteringPartyMemberListByMapIndex(m_CurrParty, m_nFilterMapList);
    if (members.empty()) return ClosePanel();
    // Lets the rows be compared with the members one by one, in order. Rows A, B and members A, B
    // leave the list alone, but members B, A or A, B, C cause a rebuild. On the first call
    // listeningToMaps is null, so the list is always built and the handlers are always registered.
    const auto shown = [](const auto& row) { return row->m_CurrMember; };
    // unchanged: a rebuild could remove the row that the player is tapping
    if (listeningToMaps && std::ranges::equal(members, slots.rows, {}, {}, shown)) return;
    // Makes exactly one row per member, so this form has no free places.
    slots.Make(m_SlotTemplate, m_trSlotContainer, static_cast<int>(members.size()));
    for (size_t i = 0; i < members.size(); i++) {
        slots.rows[i]->Show(members[i]);
        // These members were chosen by their map, so their location counts as known without asking
        // the server. It has to be set before Repaint, which uses it to block or release the
        // follow button.
        slots.rows[i]->isLocated = true;
        slots.rows[i]->Repaint();
    }
    // Update the list when a member joins or leaves.
    const auto again = [this](auto&&...) { ListMembersOfMaps(); };
    listeningToMaps = std::make_unique<Handlers>();
    // A member can enter or leave the selected maps without joining or leaving the party, so the
    // list follows this signal too.
    PartyManager::Instance()->g_OnClientPartyMemberMapIndexUpdated.Add(listeningToMaps.get(), again);
    m_CurrParty->m_OnJoinPartyMember.Add(listeningToMaps.get(), again);
    m_CurrParty->m_OnLeavePartyMember.Add(listeningToMaps.get(), again);
}

void PartyDetailPopup::Repaint() {
    m_textPartyName->SetText(m_CurrParty ? ChatText::ShownName(m_CurrParty->m_strPartyName)
                                         : cText::GetText(NoPartyText));
    // The plain list only needs the name, as SetScreen hides the buttons below it.
    if (m_ePopupType != PARTY_DETAIL) return;
    const auto parties = PartyManager::Instance();
    const auto sidebar = BattleFieldUI::Instance()->m_PartySidebar;
    // Without a sidebar, the party counts as not being advertised nearby, so the button keeps its
    // usual caption and icon.
    const bool promotes = sidebar && sidebar->m_bPromoting;
    m_btnLeaveParty->SetText(m_CurrParty ? LeaveText : LeaveNoneText);
    m_btnChangePartyName->SetText(RenameText);
    // The leader can change while the window is open. ShowParty therefore registers Repaint for
    // that signal, which updates this block.
    m_btnChangePartyName->SetBlock(!parties->g_bIsClientPartyLeader());
    m_btnPromote->SetText(ToAllText);
    // Read again at each repaint. The signal g_OnUpdatedPromoteKey causes one, so the button
    // doesn't stay blocked or free on an old answer.
    m_btnPromote->SetBlock(!parties->PromoteAble());
    m_btnNearbyPromote->SetText(promotes ? ThingTexts::Advertising : AdvertiseNearbyText);
    m_spriteNearbyIcon->SetActive(!promotes);
}

// Only sends the request. The window closes later, when g_OnClientPartyDestroy arrives.
void PartyDetailPopup::OnClickLeave() { PartyManager::Instance()->Request_LeaveParty(); }
void PartyDetailPopup::OnClickPromote() {
    PartyManager::Instance()->Request_PromoteParty(PartyManager::Instance()->g_ClientParty);
}

void PartyDetailPopup::OnClickChangePartyName() {
    // Captures nothing and looks up the party when the player confirms, since it may have changed
    // while the input popup was open.
    const auto rename = [](const std::string& name) {
        const auto parties = PartyManager::Instance();
        // The typed name passes through the word filter for names before it is sent.
        parties->Request_ChangePartyName(parties->g_ClientParty,
                                         CommonUtil::PurificationOfLanguage(name, {ProhibitWordType::Name}));
    };
    const std::string hint = GameObjectUtils::ColorForm(cText::GetText(RenameHintText), HexColor::Red);
    OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INPUT_TEXT,
                                   std::make_shared<CommonPopup_InputText>(hint, rename, 0, LongestPartyName, false));
}
