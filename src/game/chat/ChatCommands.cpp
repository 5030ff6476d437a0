#include "game/chat/ChatCommands.h"

#include "engine/DateTime.h"
#include "engine/net/GSObject.h"
#include "game/chat/ChattingPopupUI.h"
#include "game/chat/ChattingUI.h"
#include "game/hub/FieldPush.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "ground/core/CatchAndLog.h"
#include "ground/core/scenes/GameScene.h"
#include "ground/core/settings/UserGameSettings.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/data/texts/cText.h"
#include "ground/net/ResultCode.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/text/layout/Markup.h"
#include "user/badges/ContentsAlarm.h"
#include "user/badges/InducingObject.h"
#include "user/badges/NewsWorth.h"
#include "user/badges/Notices.h"
#include "user/character/Lessons.h"

static constexpr int TimeLeftId = 269521, ControlStep = 0; // no messages during this step of the tutorial

// Requests.

void ChatCommands::Chat_RequestChannelChat(const std::string& text) {
    Protocol::REQUEST_CHANNEL_CHAT_MSG->Send(Keys({{"1", text}}));
}
void ChatCommands::Chat_RequestLocalChat(const std::string& text) {
    Protocol::REQUEST_FIELD_CHAT_MSG->Send(Keys({{"1", text}}));
}
void ChatCommands::Chat_RequestGuildChat(const std::string& text) {
    Protocol::GUILD_ROOM_CHAT->Send(Keys({{"1", text}}));
}
void ChatCommands::Chat_RequestPartyChat(const std::string& text) {
    Protocol::REQUEST_PARTY_CHATTING->Send(Keys({{"1", text}}));
}

static void ExplainRefusal(const GSObject& reply, const ResultCode* code) {
    if (code == ResultCode::RESULT_CODE_MESSAGE && reply.ContainsKey("1"))
        ChatNotice::Popup(cText::GetText(reply.GetInt("1")));
    else if (code == ResultCode::REPORT_LIMIT && reply.ContainsKey("cl"))
        TellInField(ChatCommands::TimeLeftText(reply.GetLong("cl")));
}

void ChatCommands::Chat_RequestWisperChat(const std::string& text, const std::string& name, int cid,
                                          std::function<void(const std::string&)> afterWork,
                                          std::function<void()> refused) {
    const Record request = Keys({{"1", text}});
    if (!name.empty()) request->PutString("2", name);
    if (cid != 0) request->PutInt("3", cid);
    Protocol::REQUEST_CHAT_WISPER_MSG->Send(request, [=](bool isSuccess, const Record& reply, const ResultCode* code) {
        if (isSuccess) return afterWork(RecordReader("whisper's answer", *reply).Get<std::string>("2"));
        if (reply && code == ResultCode::RESULT_CODE_MESSAGE) ExplainRefusal(*reply, code);
        refused();
    });
}

std::string ChatCommands::TimeLeftText(int64_t milliseconds) {
    return TimeWords::Filled(TimeLeftId, TimeSpan(milliseconds * TimeSpan::PerMillisecond));
}

// Notices.

void ChatNotice::Popup(const std::string& text) {
    if (PortraitChattingPopupUI::CanOpenUI()) OrvaneUIManager::YesPopup(text);
    else TellInField(text);
}
void ChatNotice::Popup(int textId) { Popup(cText::GetText(textId)); }
void ChatNotice::Small(int textId) { TellInField(textId); }
bool ChatNotice::MayOpenWindow() {
    if (PortraitChattingPopupUI::CanOpenUI()) return true;
    TellInField(PortraitChattingPopupUI::GetCantOpenUIText());
    return false;
}

// Messages that the server pushes. Dropped if the HUD doesn't exist.

static bool HasDisplay() {
    const auto hud = BattleFieldUI::Instance();
    return hud && hud->isBFUIValid;
}

static Ref<ChattingUI> Chat() {
    const bool isOpen = HasDisplay() && Lessons::tutorialStep() != ControlStep;
    return isOpen ? BattleFieldUI::Instance()->m_ChattingUI : nullptr;
}

static bool File(const ChatLine& line) {
    const auto chat = Chat();
    if (!chat || !line) return false;
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::CHAT);
    chat->AddChatDic(line);
    return true;
}

/// How many seconds a notice about other players may wait while a full-screen window or the power saving screen hides
/// the HUD. After that, it is only in the chat.
static constexpr float DeedWorth = 60;

static void Notify(NewsWorth worth, std::function<void(NotificationUI&)> show) {
    const auto tell = [=] {
        if (const auto notices = NotificationUI::OfField()) CatchAndLog("a notice", [&] { show(*notices); });
    };
    CoroutineManager::Instance()->AddGlobalCoroutine(NotificationUI::CoWaitingForNotification(tell, worth));
}

static void FileSaid(const GSObject& message, E_CHAT_TYPE type) {
    constexpr int meText = 260080;
    const ChatLine line = ChatData::Received(message, type);
    if (type == E_CHAT_TYPE::GUILD || type == E_CHAT_TYPE::WHISPER)
        line->m_Data.m_strReceiverName = cText::GetText(meText);
    File(line);
}

FIELD_RESULT(REQUEST_CHANNEL_CHAT_MSG, Chat_ResponseChannelChat) {
    if (isSuccess) FileSaid(*push, E_CHAT_TYPE::CHANNEL);
    else if (push) ExplainRefusal(*push, code);
}
FIELD_RESULT(REQUEST_FIELD_CHAT_MSG, Chat_ResponseLocalChat) {
    if (isSuccess) FileSaid(*push, E_CHAT_TYPE::LOCAL);
    else if (push) ExplainRefusal(*push, code);
}
FIELD_PUSH(RESULT_CHAT_WISPER_MSG, Chat_ResponseWisperChat) { FileSaid(*push, E_CHAT_TYPE::WHISPER); }
FIELD_PUSH(GUILD_ROOM_CHAT, Chat_ResponseGuildChat) { FileSaid(*push, E_CHAT_TYPE::GUILD); }
FIELD_PUSH(REQUEST_PARTY_CHATTING, Chat_ResponsePartyChat) { FileSaid(*push, E_CHAT_TYPE::PARTY); }

FIELD_PUSH(REQUEST_SYSTEM_MSG, Chat_RequestSystemMsg) {
    const RecordReader read("server's notice", *push);
    read.Get<uint8_t>("1"); // throws here if the value is malformed, because the notice reads it later
    if (!HasDisplay()) return;
    File(ChatData::System(read.Get<std::string>("2")));
    Notify(NewsWorth::Forever, [push](NotificationUI& notices) { notices.ShowSystemMsg(*push); });
}

FIELD_PUSH(ID_CHAT_MESSAGE, Chat_ResponseFormattableMsg) {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    if (!HasDisplay() || scene == GameScene::Lobby || scene == GameScene::Tutorial) return;
    const RecordReader read("server's message", *push);
    const int news = read.Or("7", 0);
    ContentsAlarm::RaiseAlarms(news);
    const std::string text = cText::GetText(read.Get<int>("1")), value = read.Get<std::string>("2");
    // A player's name may look like a web address: only an address in the text itself becomes a link.
    if (const auto chat = Chat())
        chat->AddChatDic(ChatData::System(CommonUtil::ReplaceString(text, value), CommonUtil::GetHyperLink(text)));
    // No notice is needed if the player has already seen the new content.
    const auto isNews = [news] { return !news || ContentsAlarm::IsAnyOn(news); };
    // The value may be a player's name.
    const std::string shown = CommonUtil::ReplaceString(text, Markup::StripSymbols(value));
    Notify(DeedWorth, [=](NotificationUI& notices) { notices.ShowSystemMessageNotify(shown, isNews); });
}

FIELD_PUSH(REQUEST_CHAT_ITEM_MSG, Chat_RequestChatItemMsg) {
    if (!UserGameSettings::AllowItemRootingPush() || GameSceneManager::Instance()->CurScene() == GameScene::Lobby)
        return;
    if (File(ChatData::Dropped(*push)))
        Notify(DeedWorth, [push](NotificationUI& notices) { notices.ShowDropMsg(*push); });
}

FIELD_RESULT(RESULT_CHAT_LIMIT, OnReceiveChatBan) {
    if (push) OrvaneUIManager::YesPopup(ChatCommands::TimeLeftText(push->GetLong("1")));
}
