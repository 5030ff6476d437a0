#include "engine/Template.h"
#include "game/chat/ChatCommands.h"
#include "game/chat/ChattingPopupUI.h"
#include "game/guild/GuildManager.h"
#include "game/hud/FieldChat.h"
#include "game/party/PartyManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/BackKeyCloses.h"
#include "ground/ui/framework/windows/TouchBesideCloses.h"
#include "ground/ui/widgets/controls/CommonButton.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(PortraitChattingPopupUI);

using Tab = E_CHAT_TAP_TYPE;

static constexpr int CoveredText = 263996;
static constexpr int ChatTypeTexts[] = {264107, 269892, 269893};
static constexpr float CloseDelay = 0.1f, InFront = 100;

void PortraitChattingPopupUI::NameFields(Fields& f) {
    ChatWindow::NameFields(f);
    f("systemChatRoot", systemChatRoot);
    f("dropChatRoot", dropChatRoot);
    f("chattingTypePopup", chattingTypePopup);
    f("chattingTypeSelection", chattingTypeSelection);
    f("chattingTypePopupButton", chattingTypePopupButton);
    f("chattingTypeButtons", chattingTypeButtons);
    f.Action("OnClickClose", &PortraitChattingPopupUI::OnClickClose);
}

bool FieldChat::LeavesRoom() { return PortraitChattingPopupUI::CanOpenUI(); }

bool PortraitChattingPopupUI::CanOpenUI() {
    if (!*Opened) return true;
    const auto windows = OrvaneUIManager::Instance();
    const auto& normal = windows->ItemList(UIPriorType::normal);
    return windows->SystemUIItemList().empty() &&
           (normal.empty() || normal.back()->UIType == UIControlType::PORTRAIT_CHATTING_POPUP_UI);
}

std::string PortraitChattingPopupUI::GetCantOpenUIText() { return cText::GetText(CoveredText); }

void PortraitChattingPopupUI::SetScreen(const OpenRequest& data) {
    if (!std::exchange(*Opened, true)) {
        PlaceBelowGame();
        systemChat = MakeStripLine(systemChatRoot);
        dropChat = MakeStripLine(dropChatRoot);
        chattingTypePopupButton->Init(this, &PortraitChattingPopupUI::OnClickChatType);
        const auto close = Bound(this, [this] { chattingTypePopup->SetActive(false); });
        BackKeyCloses::AddTo(*chattingTypePopup, close);
        TouchBesideCloses::AddTo(*chattingTypePopup, &chattingTypePopupButton->Object(), close);
        for (int i = 0; i < std::ssize(chattingTypeButtons); i++)
            chattingTypeButtons[i]->Init(this, [this, i] { Choose(static_cast<Megaphone>(i - 1)); });
    }
    ChatWindow::SetScreen(data);
    Choose(Megaphone::None);
    const auto* request = dynamic_cast<const GamePopup_ChattingPopup_CreateData*>(data.get());
    if (request && request->IsWhisper()) SetWhisperChat(WhisperTargetData(*request));
    else SelectTab(Tab::NORMAL);
}

void PortraitChattingPopupUI::PlaceBelowGame() {
    const Kit2dCamera& camera = *OrvaneUIManager::Instance()->uiCamera;
    const Rect screen = camera.ScreenExtents(), game = camera.GameScreenExtents(),
               safe = camera.ScreenSafeAreaExtents();
    const Vector3 eye = camera.Object().Position();
    const float left = std::max(screen.x, safe.x), right = std::min(screen.x + screen.width, safe.x + safe.width);
    const float bottom = std::max(screen.y, safe.y), top = screen.y + screen.height - game.height;
    const float scale = layout->Object().LocalScale().x;
    layout->Object().SetPosition(
        {eye.x + (left + right) / 2, eye.y + (bottom + top) / 2, layout->Object().Position().z});
    layout->SetDimmension((right - left) / scale, (top - bottom) / scale);
}

// Undoes the window's scale, as the style's font sizes are for an unscaled window.
float PortraitChattingPopupUI::FontScale() const { return 1 / layout->Object().LocalScale().x; }

void PortraitChattingPopupUI::OnStart() {
    PlaceBelowGame(); // the window itself is in its final place by now
    OrvaneUIManager::Instance()->uiCamera->OnScreenExtentsChange.Add(this, [this](auto&&...) {
        if (ScreenWrapper::CurScreenMode() == ScreenWrapper::ScreenMode::PortraitFolded) PlaceBelowGame();
    });
}

void PortraitChattingPopupUI::OnFrame() {
    const float depth = OrvaneUIManager::Instance()->GetMaxZValueForNormalUI() - InFront;
    const Vector3 at = Object().LocalPosition();
    if (at.z != depth) Object().SetLocalPosition({at.x, at.y, depth});
}

// Closing.

void PortraitChattingPopupUI::OnClickClose() {
    if (!GameSettingsManager::Instance()->IsDuringMapProcess()) Close();
}

void PortraitChattingPopupUI::Close() {
    if (!std::exchange(isClosing, true)) CoroutineManager::Instance()->AddCoroutine(this, CloseSoon());
}

Routine PortraitChattingPopupUI::CloseSoon() {
    co_yield CoroutineManager::Wait(CloseDelay);
    ChatWindow::Close();
    ScreenWrapper::OnPortraitChattingDestoryed();
}

void PortraitChattingPopupUI::OnDestroy() {
    *Opened = false;
    ChatWindow::OnDestroy();
}

// Tabs, and the kind of message that the first one sends.

bool PortraitChattingPopupUI::MaySelect(Tab tab) {
    const int refusal = tab == Tab::PARTY && !PartyManager::Instance()->g_bClientIsOnParty() ? ChatNotice::NoParty
                        : tab == Tab::GUILD && !GuildManager::Instance()->g_ClientHasGuild() ? ChatNotice::NoGuild
                                                                                             : 0;
    if (refusal) ChatNotice::Small(refusal);
    return !refusal;
}

void PortraitChattingPopupUI::OnTabShown() {
    chattingTypePopupButton->SetActive(m_eCurrTapType == Tab::NORMAL);
    chattingTypePopup->SetActive(false);
}

void PortraitChattingPopupUI::OnClickChatType() {
    if (DoubleTap::IsSecondHalf()) return;
    chattingTypePopup->SetActive(!chattingTypePopup->ActiveSelf());
    RepaintChatType();
}

void PortraitChattingPopupUI::Choose(Megaphone kind) {
    curSelectedChatType = kind;
    chattingTypePopup->SetActive(false);
    RepaintChatType();
}

void PortraitChattingPopupUI::RepaintChatType() {
    const int index = static_cast<int>(curSelectedChatType) + 1;
    chattingTypePopupButton->SetText(ChatTypeTexts[index]);
    chattingTypeSelection->SetParent(&chattingTypeButtons[index]->Object(), false);
}

ChatWindow::Megaphone PortraitChattingPopupUI::ChosenMegaphone() const {
    return m_eCurrTapType == Tab::NORMAL ? curSelectedChatType : Megaphone::None;
}

// Notices.

bool PortraitChattingPopupUI::ExtendedShows(const ChatData& line) const {
    return line.m_Data.m_eChatType ==
           (m_eCurrExtendType == E_CHAT_EXTEND_TYPE::DROP ? E_CHAT_TYPE::DROP : E_CHAT_TYPE::SYSTEM);
}

ChatLists::Lines PortraitChattingPopupUI::ExtendedLines() const {
    if (m_eCurrExtendType == E_CHAT_EXTEND_TYPE::DROP) return Chat().lists.GetChatDataList(E_CHAT_TYPE::DROP);
    return Chat().fixedNotiData ? ChatLists::Lines{Chat().fixedNotiData} : ChatLists::Lines{};
}

void PortraitChattingPopupUI::ShowNotice(const ChatLine& line) {
    ShowInStrip(line->m_Data.m_eChatType == E_CHAT_TYPE::DROP ? *dropChat : *systemChat, line);
}

void PortraitChattingPopupUI::RepaintStrips() {
    if (Chat().fixedNotiData) ShowNotice(Chat().fixedNotiData);
    const ChatLists::Lines& drops = Chat().lists.GetChatDataList(E_CHAT_TYPE::DROP);
    if (!drops.empty()) ShowNotice(drops.back());
}

void PortraitChattingPopupUI::BlockSending(bool blocked) { m_btnSend->SetBlockDisplay(blocked); }
