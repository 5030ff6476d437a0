// The common part of the two chat windows.
#include "engine/Pixels.h"
#include "engine/Template.h"
#include "engine/Text.h"
#include "game/Window.h"
#include "game/character/player/CharDetailData.h"
#include "game/character/player/CharacterManager.h"
#include "game/chat/ChatCommands.h"
#include "game/chat/ChattingPopupUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/party/PartyInviteMemberDataManager.h"
#include "game/party/PartyManager.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "user/chat/UserChattingRecord.h"
#include "user/items/UserItemData.h"
#include "user/requests/CashShopService.h"
#include "user/requests/Game_Popup_FriendDetail.h"
#include "user/requests/ReportRequest.h"

using enum E_CHAT_VIEW_TYPE;
using Tab = E_CHAT_TAP_TYPE;

static constexpr int NoTargetText = 260187, SystemTitle = 262228, DropTitle = 262229, ChatTitle = 262230,
                     WhisperQuestion = 262231, BlockedAlreadyText = 262605, FontSizeText = 262690,
                     BlockQuestion = 262889, TargetText = 262890, TooFastText = 263653, ForbiddenText = 263654,
                     OwnReportText = 269548, NoMegaphoneText = 269895;
static constexpr int LongestTarget = 16, LongestComment = 10;
static constexpr float LineSpace = 0.6f;

/// A line in the list.
class ChatLineSlot : public RTScrollableAreaSlot {
public:
    struct Data : ISlotData {
        explicit Data(ChatLine line) : line(std::move(line)) {}
        std::type_index SlotType() const override { return typeid(ChatLineSlot); }
        ChatLine line;
    };
    std::function<void(ChattingTemplate&, const ChatLine&)> show;
    void OnShow(int, const std::shared_ptr<ISlotData>& data) override {
        show(*Object().GetInChildren<ChattingTemplate>(true), static_cast<const Data&>(*data).line);
    }
};
COMPONENT(ChatLineSlot);

void ChatWindow::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    f("layout", layout);
    f("m_MainTap", m_MainTap);
    f("m_ChattingTemplate", m_ChattingTemplate);
    f("m_btnSend", m_btnSend);
    f("channelChangeButton", channelChangeButton);
    f("m_btnWispherTarget", m_btnWispherTarget);
    f("m_InputText", m_InputText);
    f("scrollArea", scrollArea);
    f("lineSlot", lineSlot);
    f("strips", strips);
    f("extended", extended);
    f("extendHeader", extendHeader);
    f("m_btnExtend_System", m_btnExtend_System);
    f("m_btnExtend_Drop", m_btnExtend_Drop);
    f.Optional("m_btnExtend_Chatting", m_btnExtend_Chatting);
    f("m_btnReduce", m_btnReduce);
    f("m_btnChangeFontSize", m_btnChangeFontSize);
    f("m_CharInfoPopup", m_CharInfoPopup);
    f("levName", levName);
    f("detailBtn", detailBtn);
    f("m_btnPartyInvite", m_btnPartyInvite);
    f("whisperBtn", whisperBtn);
    f("m_btnBlockUser", m_btnBlockUser);
    f("btnReport", btnReport);
    f("closeBtn", closeBtn);
}

ChattingUI& ChatWindow::Chat() { return *BattleFieldUI::Instance()->m_ChattingUI; }

void ChatWindow::Init(const OpenRequest& data, bool) { OrvaneUIPopup::Init(data, true); }

void ChatWindow::SetScreen(const OpenRequest&) {
    using enum E_CHAT_EXTEND_TYPE;
    if (std::exchange(isSetUp, true)) return;
    scrollArea->Init([this](auto, Ref<RTScrollableAreaSlot> slot) {
        As<ChatLineSlot>(slot)->show = [this](ChattingTemplate& view, const ChatLine& line) {
            ShowLine(view, line, true);
        };
    });
    scrollArea->AddSlotTemplate(lineSlot);
    measuringLine = Instantiate(m_ChattingTemplate, &Object());
    measuringLine->Object().SetLocalScale({0, 0, 1}); // a scale of 0 makes the line invisible

    m_btnSend->Init(this, &ChatWindow::OnClickSend);
    m_InputText->OnConfirm.Add(this, &ChatWindow::OnReturn);
    m_btnWispherTarget->Init(this, &ChatWindow::OnClickWhisperTarget);
    m_btnChangeFontSize->Init(this, &ChatWindow::OnClickFontSize);
    channelChangeButton->Init(this, [] { Chat().OnUserRequestChangeChannel(); });
    m_btnExtend_System->Init(this, [this] { ShowView(EXTEND, SYSTEM); });
    m_btnExtend_Drop->Init(this, [this] { ShowView(EXTEND, DROP); });
    if (m_btnExtend_Chatting) m_btnExtend_Chatting->Init(this, [this] { ShowView(EXTEND, CHAT); });
    m_btnReduce->Init(this, [this] { ShowView(E_CHAT_VIEW_TYPE::NORMAL, CHAT); });
    detailBtn->Init(this, &ChatWindow::OnClickDetail);
    m_btnPartyInvite->Init(this, &ChatWindow::OnClickInvite);
    whisperBtn->Init(this, &ChatWindow::OnClickWhisper);
    m_btnBlockUser->Init(this, [this] { BlockUser(m_SelectedChat->m_strSenderName()); });
    btnReport->Init(this, &ChatWindow::OnClickReport);
    closeBtn->Init(this, [this] { m_CharInfoPopup->SetActive(false); });
    m_CharInfoPopup->SetActive(false);
    m_MainTap->OnChange.Add(this, [this](auto) { OnTabPressed(); });

    listening = std::make_unique<Handlers>();
    ChattingUI& chat = Chat();
    chat.g_OnAddChatting.Add(listening.get(), [this](const ChatLine& line) { OnNewLine(line); });
    chat.g_OnStartPanalty.Add(listening.get(), [this] { RepaintSending(); });
    chat.g_OnEndPanalty.Add(listening.get(), [this] { RepaintSending(); });
    chat.OnWhisperRefused.Add(listening.get(), [this](const std::string& text) { TakeBack(text); });
    chat.ChangeChatChennelEvent.Add(listening.get(), [this] {
        RepaintTabs();
        RepaintLines();
    });
    PartyManager::Instance()->g_OnClientPartyCreate.Add(listening.get(), [this](auto&&) { RepaintSending(); });
    PartyManager::Instance()->g_OnClientPartyDestroy.Add(listening.get(), [this] { RepaintSending(); });
    RepaintFontSize();
}

// Tabs and views.

void ChatWindow::OnTabPressed() {
    const auto pressed = static_cast<Tab>(m_MainTap->SelectedIndex());
    if (pressed == m_eCurrTapType) return;
    if (MaySelect(pressed)) SelectTab(pressed);
    else m_MainTap->SetSelectedIndex(static_cast<int>(m_eCurrTapType));
}

void ChatWindow::SelectTab(Tab tab) {
    m_eCurrTapType = tab;
    m_MainTap->SetSelectedIndex(static_cast<int>(tab));
    Chat().HideNewIcon(tab);
    channelChangeButton->SetActive(tab == Tab::NORMAL);
    m_btnWispherTarget->SetActive(tab == Tab::WHISPER);
    RepaintWhisperTarget();
    OnTabShown();
    RepaintTabs();
    RepaintSending();
    if (Form() == E_CHAT_INIT_TYPE::PORTRAIT_POPUP) ShowView(E_CHAT_VIEW_TYPE::NORMAL, E_CHAT_EXTEND_TYPE::CHAT);
    else RepaintLines();
}

void ChatWindow::ShowView(E_CHAT_VIEW_TYPE view, E_CHAT_EXTEND_TYPE extend) {
    using enum E_CHAT_EXTEND_TYPE;
    m_eCurrViewType = view;
    m_eCurrExtendType = extend;
    extendHeader->SetText(cText::GetText(extend == SYSTEM ? SystemTitle : extend == DROP ? DropTitle : ChatTitle));
    strips->SetActive(view == E_CHAT_VIEW_TYPE::NORMAL);
    extended->SetActive(view == EXTEND);
    layout->Refresh();
    RepaintLines();
}

void ChatWindow::RepaintTabs() {
    for (int i = 0; i < std::ssize(m_MainTap->ToggleBtns()); i++)
        m_MainTap->SetText(i, CaptionOf(static_cast<Tab>(i), Chat().m_nCurrChannel));
}

// Lines.

void ChatWindow::ShowLine(ChattingTemplate& view, const ChatLine& line, bool canTouchSender) {
    view.Init(line, scrollArea->VisibleWidth, (line->IsNotice() ? 1 : Chat().g_fFontSizeX()) * FontScale(), Form(),
              canTouchSender ? OnSender() : nullptr);
}

Ref<ChattingTemplate> ChatWindow::MakeStripLine(const Ref<SceneObject>& place) {
    const auto view = Instantiate(m_ChattingTemplate, place);
    view->KeepToOneLine();
    return view;
}

void ChatWindow::ShowInStrip(ChattingTemplate& view, const ChatLine& line) {
    constexpr float halfButton = 16 / PixelsPerUnit,
                    uprightShare = 0.65f; // in portrait, the list's font is too large for a strip
    const SceneObject& place = *view.Object().Parent();
    const float room = (m_btnExtend_System->Object().Position().x - place.Position().x) / place.WorldScale().x;
    const float share = Form() == E_CHAT_INIT_TYPE::PORTRAIT_POPUP ? uprightShare : 1;
    view.Init(line, room - halfButton, FontScale() * share, Form());
}

ChattingTemplate::OnClickEvent ChatWindow::OnSender() {
    return [this](const ChatLine& line, Ref<SceneObject> view) { AskForSender(line, view->Position()); };
}

void ChatWindow::RepaintLines() {
    scrollArea->BeginBufferChange();
    scrollArea->Clear();
    shownLines.clear();
    const bool isWhole = m_eCurrViewType == E_CHAT_VIEW_TYPE::NORMAL || m_eCurrExtendType == E_CHAT_EXTEND_TYPE::CHAT;
    for (const ChatLine& line :
         isWhole ? ChatLists::Lines(Chat().lists.GetChatDataList(TapTypeToChatType(m_eCurrTapType))) : ExtendedLines())
        AddLine(line);
    scrollArea->EndBufferChange();
    scrollArea->SetValue(1);
    if (m_eCurrViewType == E_CHAT_VIEW_TYPE::NORMAL) RepaintStrips();
}

void ChatWindow::AddLine(const ChatLine& line) {
    ShowLine(*measuringLine, line, false);
    shownLines.push_back(
        scrollArea->Add(std::make_shared<ChatLineSlot::Data>(line), measuringLine->Height() + LineSpace));
    if (shownLines.size() <= MostLines) return;
    scrollArea->Remove(shownLines.front());
    shownLines.pop_front();
}

void ChatWindow::OnNewLine(const ChatLine& line) {
    if (m_eCurrViewType == EXTEND) {
        if (ExtendedShows(*line)) AddLine(line);
        return;
    }
    if (line->IsNotice()) ShowNotice(line);
    else if (m_eCurrTapType == Tab::NORMAL || line->m_Data.m_eChatType == TapTypeToChatType(m_eCurrTapType))
        AddLine(line);
}

void ChatWindow::RepaintFontSize() {
    m_btnChangeFontSize->SetText(FilledText(FontSizeText, {{ReplacingValueType::PERCENT, Chat().g_nFontSizeX()}}));
}

void ChatWindow::OnClickFontSize() {
    Chat().ChangeFontSize();
    RepaintFontSize();
    RepaintLines();
}

// Sending.

void ChatWindow::RepaintSending() {
    const auto party = PartyManager::Instance()->g_ClientParty;
    const bool isCounted = m_eCurrTapType == Tab::NORMAL || m_eCurrTapType == Tab::LOCAL;
    BlockSending(isCounted ? Chat().g_bPanalty()
                           : m_eCurrTapType == Tab::PARTY && (!party || party->m_ePartyType != E_PARTY_TYPE::FIELD_MY));
}

static Ref<UserItemData> FindMegaphone(int kind) {
    for (const auto& item : OwnData().CharItemInfo.UserItemList())
        if (item->m_Data && item->m_Data->m_eItemBaseType == ItemBaseType::MEGAPHONE &&
            item->m_Data->m_nMinValue == kind)
            return item.get();
    return nullptr;
}

static void OfferMegaphones() {
    if (!ChatNotice::MayOpenWindow()) return;
    OrvaneUIManager::YesNoPopup(cText::GetText(NoMegaphoneText),
                                [] { CashShopService::Open(ShopTabType::CashShop_Mileage); });
}

void ChatWindow::OnClickSend() {
    const std::string text = m_InputText->Text();
    const auto clear = [this] { m_InputText->SetText(""); };
    if (UserChattingRecord::GetRecord().IsChattingForbidden) {
        ChatNotice::Popup(ForbiddenText);
        return clear();
    }
    if (text.empty()) return;

    if (const Megaphone kind = ChosenMegaphone(); kind != Megaphone::None) {
        const auto megaphone = FindMegaphone(static_cast<int>(kind));
        const bool rests =
            AccountDataManager::Instance()->GetMegaphoneAvailableTime(static_cast<int>(kind)) > DateTime::UtcNow();
        if (megaphone) Chat().SendChatMessage(text, E_CHAT_TYPE::MEGAPHONE, megaphone);
        else OfferMegaphones();
        if (megaphone ? !rests : !KeepsTextWithoutMegaphone()) clear();
        return;
    }
    const E_CHAT_TYPE type = TapTypeToChatType(m_eCurrTapType);
    const bool isCounted = type == E_CHAT_TYPE::CHANNEL || type == E_CHAT_TYPE::LOCAL;
    if (isCounted && Chat().g_bPanalty()) return; // return early, so that the text stays in the input field
    if (type == E_CHAT_TYPE::WHISPER && !Chat().whisperTargetInfo.IsValid()) return ChatNotice::Popup(NoTargetText);
    clear(); // if the server refuses a whisper, TakeBack restores its text
    if (type != E_CHAT_TYPE::CHANNEL || PassesRepeatGuard(text)) Chat().SendChatMessage(text, type);
}

/// Puts a refused whisper back into the input field, so it can be sent to someone else, unless the player is already
/// typing.
void ChatWindow::TakeBack(const std::string& whisper) {
    if (m_eCurrTapType != Tab::WHISPER || !m_InputText->Text().empty()) return;
    const bool isWriting = m_InputText->IsFocus();
    m_InputText->SetFocus(false); // otherwise the keyboard would write its old text back
    m_InputText->SetText(whisper);
    m_InputText->SetFocus(isWriting);
}

/// Sends the text and keeps the focus, ready for the next line. If the line is empty, leaves the input field.
void ChatWindow::OnReturn() {
    const bool goesOn = !m_InputText->Text().empty();
    if (!m_btnSend->IsBlocked()) OnClickSend();
    m_InputText->SetFocus(false);
    m_InputText->SetFocus(goesOn);
}

bool ChatWindow::PassesRepeatGuard(const std::string& text) {
    if (Text::Length(text) <= UserChattingRecord::LongestUncounted) return true;
    const auto [isForbidden, isTooFast] = UserChattingRecord::AddChatRecord(ChatRecord(text));
    if (isForbidden || isTooFast) ChatNotice::Popup(isForbidden ? ForbiddenText : TooFastText);
    return !isForbidden && !isTooFast;
}

// Whispers.

void ChatWindow::SetWhisperChat(const WhisperTargetData& target) {
    Chat().whisperTargetInfo.SetTarget(target);
    SelectTab(Tab::WHISPER);
}

void ChatWindow::RepaintWhisperTarget() {
    const NormalWhisperTargetInfo& target = Chat().whisperTargetInfo;
    m_btnWispherTarget->SetText(
        target.IsValid()
            ? FilledText(TargetText, {{ReplacingValueType::USER_NAME, ChatText::ShownName(target.GetIdentifier())}})
            : cText::GetText(NoTargetText));
}

void ChatWindow::OnClickWhisperTarget() {
    if (!ChatNotice::MayOpenWindow()) return;
    const auto take = Bound(this, [this](const std::string& name) {
        Chat().whisperTargetInfo.SetTarget(WhisperTargetData(name));
        RepaintWhisperTarget();
    });
    OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_INPUT_TEXT,
        std::make_shared<CommonPopup_InputText>(cText::GetText(ThingTexts::Whisper), cText::GetText(WhisperQuestion),
                                                take, 0, LongestTarget));
}

// The menu for a message's sender. It opens when the sender's profile arrives; if several were requested, its entries
// act on the one that arrived last.

void ChatWindow::AskForSender(const ChatLine& line, Vector3 at) {
    m_CharInfoPopup->SetActive(false);
    CharacterManager::GetCharacterInfo(line->m_Data.senderName, line->m_Data.m_nCid,
                                       Bound(this, [=, this](const std::shared_ptr<CharDetailData>& profile) {
                                           ShowSender(line, profile->ucd->Name(), at);
                                       }));
}

void ChatWindow::ShowSender(const ChatLine& line, const std::string& name, Vector3 at) {
    m_SelectedChat = line;
    levName->SetText(ChatText::ShownName(name));
    m_CharInfoPopup->SetActive(true);
    if (Form() == E_CHAT_INIT_TYPE::POPUP) { // the menu is next to the message, towards the middle of the screen
        const Vector2 size = m_CharInfoPopup->Get<Kit2dSprite>()->Dimensions() / PixelsPerUnit;
        const float y = at.y > 0 ? at.y - size.y / 2 : at.y + size.y / 2;
        m_CharInfoPopup->SetPosition({at.x + size.x, y, m_CharInfoPopup->Position().z});
    }
    m_CurrMember = std::make_shared<PartyInviteMember>(*line);
    PartyInviteMemberDataManager::ShowOn(m_btnPartyInvite, m_CurrMember);
}

void ChatWindow::OnClickDetail() {
    if (!ChatNotice::MayOpenWindow()) return;
    const ChatSaveData& line = m_SelectedChat->m_Data;
    Game_Popup_FriendDetail::Open(line.m_nUid, line.m_nCid, line.senderName);
}

void ChatWindow::OnClickInvite() { PartyManager::Instance()->Request_InviteParty(m_CurrMember); }

void ChatWindow::OnClickWhisper() {
    if (Form() == E_CHAT_INIT_TYPE::POPUP) m_CharInfoPopup->SetActive(false);
    SetWhisperChat(WhisperTargetData(m_SelectedChat->m_Data));
}

void ChatWindow::OnClickReport() {
    if (!ChatNotice::MayOpenWindow()) return;
    const ChatSaveData& line = m_SelectedChat->m_Data;
    if (line.m_nUid == AccountDataManager::Instance()->UserID) return ChatNotice::Popup(OwnReportText);
    ReportChat(line.m_nUid, line.m_nCid, m_SelectedChat->m_strSenderName(), line.m_strChat);
}

void ChatWindow::BlockUser(const std::string& name) {
    if (Chat().ContainsBlackUser(name)) return ChatNotice::Small(BlockedAlreadyText);
    if (!ChatNotice::MayOpenWindow()) return;
    const std::string question =
        FilledText(BlockQuestion, {{ReplacingValueType::USER_NAME, ChatText::ShownName(name)}});
    const auto block = [name](const std::string& comment) { Chat().AddBlackList({name, comment}); };
    OrvaneUIManager::OpenUIControl(UIControlType::COMMON_POPUP_INPUT_TEXT,
                                   std::make_shared<CommonPopup_InputText>("", question, block, 0, LongestComment));
}
