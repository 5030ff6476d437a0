/*
 * Runs the chat window's tabs, the new-message marks and the strips for notices and drops. The
 * first SetScreen builds the strips and subscribes to the mark events; each SetScreen then opens a
 * whisper or the last used tab. OnTabShown stores that tab and adapts the input to it. The marks
 * are drawn from flags held by Chat(), so a handler changes the flags first and repaints
 * afterwards.
 */
#include "game/chat/ChattingPopupUI.h"

#include "engine/Template.h"
#include "game/chat/ChatCommands.h"
#include "game/guild/GuildManager.h"
#include "game/party/PartyManager.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"

COMPONENT(ChattingPopupUI);

using Tab = E_CHAT_TAP_TYPE;

static constexpr size_t DropLines = 3;
static constexpr float D_CHAT_LINE_SPACE = 2.9f;

static PerRun<int> lastTabIndex; // the window opens with the tab that was last used

void ChattingPopupUI::NameFields(Fields& f) {
    ChatWindow::NameFields(f);
    f("m_trSystemList", m_trSystemList);
    f("m_trDropList", m_trDropList);
    f("megaphoneTypeButton", megaphoneTypeButton);
    f("m_NewIconList", m_NewIconList);
}

void ChattingPopupUI::SetScreen(const OpenRequest& data) {
    // The strips and handlers are made once per window object. OnDestroy clears the flag, so that
    // the next window builds its own.
    if (!std::exchange(*Opened, true)) {
        m_ChatList_System = MakeStripLine(m_trSystemList);
        for (size_t i = 0; i < DropLines; i++) m_ChatList_Drop.push_back(MakeStripLine(m_trDropList));
        // Saved before any tab is shown, because OnTabShown replaces the field's limit on the
        // megaphone tab and restores this value on the others.
        maxCharacterLength = m_InputText->maxCharacterLength;
        marks = std::make_unique<Handlers>();
        Chat().g_OnShowNewIcon.Add(marks.get(), [this](Tab tab) {
            // the first tab lists all kinds of messages
            if (m_eCurrTapType != Tab::NORMAL) Chat().g_bNewIconList[0] = true;
            // A message for the tab on screen counts as seen at once.
            if (tab == m_eCurrTapType) Chat().HideNewIcon(tab);
            RepaintMarks();
        });
        Chat().g_OnHideNewIcon.Add(marks.get(), [this](Tab) { RepaintMarks(); });
        const auto contents = CustomConfig::ContentsActivationSetting();
        // The tab's enum value is also the index of its button, so both orders must match. Without
        // contents settings the button is hidden.
        m_MainTap->ToggleBtns()[static_cast<size_t>(Tab::MEGAPHONE)]->Object().SetActive(contents &&
                                                                                         contents->ActivateMegaphone());
    }
    ChatWindow::SetScreen(data);
    const auto* request = dynamic_cast<const GamePopup_ChattingPopup_CreateData*>(data.get());
    // The cast gives null for any other kind of request, which then falls through to the last used
    // tab.
    if (request && request->IsWhisper()) SetWhisperChat(WhisperTargetData(*request));
    else SelectTab(static_cast<Tab>(*lastTabIndex));
    RepaintMarks();
}

void ChattingPopupUI::OnDestroy() {
    *Opened = false;
    ChatWindow::OnDestroy();
}

bool ChattingPopupUI::MaySelect(Tab tab) {
    if (tab == Tab::GUILD && !GuildManager::Instance()->g_ClientHasGuild()) ChatNotice::Small(ChatNotice::NoGuild);
    if (tab == Tab::PARTY && !PartyManager::Instance()->g_bClientIsOnParty()) ChatNotice::Small(ChatNotice::NoParty);
    return true; // the tab can always be selected, to read older messages
}

void ChattingPopupUI::OnTabShown() {
    *lastTabIndex = static_cast<int>(m_eCurrTapType);
    const bool calls = m_eCurrTapType == Tab::MEGAPHONE;
    megaphoneTypeButton->Object().SetActive(calls);
    m_InputText->maxCharacterLength = calls ? ChatText::LongestCall : maxCharacterLength;
}

ChatWindow::Megaphone ChattingPopupUI::ChosenMegaphone() const {
    // The toggle keeps its state while hidden, so the tab decides first whether it counts.
    if (m_eCurrTapType != Tab::MEGAPHONE) return Megaphone::None;
    return megaphoneTypeButton->IsOn() ? Megaphone::Luxury : Megaphone::Basic;
}

ChatLists::Lines ChattingPopupUI::ExtendedLines() const {
    return Chat().lists.GetChatDataList(m_eCurrExtendType == E_CHAT_EXTEND_TYPE::DROP ? E_CHAT_TYPE::DROP
                                                                                      : E_CHAT_TYPE::SYSTEM);
}

// The strips: one for the pinned notice, and several for the latest drops, with the newest at the bottom.

void ChattingPopupUI::ShowNotice(const ChatLine& line) {
    // System messages never enter the drop strips. They join the message list here only on the
    // NORMAL tab.
    if (line->m_Data.m_eChatType == E_CHAT_TYPE::SYSTEM) {
        if (m_eCurrTapType == Tab::NORMAL) AddLine(line);
        return;
    }
    // Reuses the oldest strip for the new line: A, B, C becomes B, C, A, and A is then filled. The
    // number of strips stays at DropLines.
    m_ChatList_Drop.push_back(m_ChatList_Drop.front());
    m_ChatList_Drop.pop_front();
    ShowInStrip(*m_ChatList_Drop.back(), line);
    // All strips move after a rotation. With three, the offsets are 5.8, 2.9 and 0, so the newest
    // at the back sits lowest.
    for (size_t i = 0; i < DropLines; i++)
        MoveLocally(m_ChatList_Drop[i]->Object(), {0, D_CHAT_LINE_SPACE * static_cast<float>(DropLines - 1 - i)});
}

void ChattingPopupUI::RepaintStrips() {
    if (Chat().fixedNotiData) ShowInStrip(*m_ChatList_System, Chat().fixedNotiData);
    else m_ChatList_System->Reset();
    // Cleared first, since fewer than three drops would leave old text in the remaining strips.
    for (const auto& view : m_ChatList_Drop) view->Reset();
    const ChatLists::Lines& drops = Chat().lists.GetChatDataList(E_CHAT_TYPE::DROP);
    // Shows the last three drops, oldest first, so the newest ends up at the back. Ten drops start
    // at index 7, two at index 0; std::min keeps the unsigned subtraction from wrapping.
    for (size_t i = drops.size() - std::min(drops.size(), DropLines); i < drops.size(); i++) ShowNotice(drops[i]);
}

void ChattingPopupUI::RepaintMarks() {
    // Icons and flags are paired by index, so the icon list must follow the tab order and be no
    // longer than the flag list.
    for (size_t i = 0; i < m_NewIconList.size(); i++) m_NewIconList[i]->SetActive(Chat().g_bNewIconList[i]);
}

void ChattingPopupUI::BlockSending(bool blocked) { m_btnSend->SetBlock(blocked); }
