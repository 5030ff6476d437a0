#include "game/chat/ChattingUI.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "engine/Template.h"
#include "game/character/player/CharacterManager.h"
#include "game/chat/ChatCommands.h"
#include "game/chat/ChattingPopupUI.h"
#include "game/chat/OpenChatting.h"
#include "game/chat/ui/BFChattingUIView.h"
#include "game/chat/ui/ChattingChannelUI.h"
#include "game/gauges/FieldPlayerUI.h"
#include "game/guild/GuildManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/FieldChat.h"
#include "game/party/PartyManager.h"
#include "game/party/PartyMsgBar.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/data/texts/CommonUtilWords.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/CloseUIByType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/popups/CommonPopupRequests.h"
#include "ground/ui/widgets/popups/TellBriefly.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/chat/UserChattingRecord.h"
#include "user/items/ItemConsumer.h"
#include "user/items/UserItemData.h"

COMPONENT(ChattingUI);

using enum E_CHAT_TYPE;

static constexpr int NoGuildText = 260417, BlockedText = 262529, UnblockedText = 262530, PenaltyText = 262393,
                     FullChannelText = 263997, NoChannelText = 263999, SameChannelText = 264043, OnChannelText = 264044;
static constexpr int SmallestFont = -1, LargestFont = 2;
static constexpr float NoticeSeconds = 3, RecordUpdate = 10;

static Ref<ChattingUI> ChatOfField() {
    const auto hud = BattleFieldUI::Instance();
    return hud ? hud->m_ChattingUI : nullptr;
}

// Lines.

void FieldChat::Add(const ChatLine& line) {
    if (const auto chat = ChatOfField()) chat->AddChatDic(line);
}

void ChattingUI::AddChatDic(const ChatLine& line) {
    if (IsBlackUser(*line)) return;
    lists.Add(line);
    ShowNew(*line);
    g_OnAddChatting(line);
    FieldPlayerUI::CreateChattingBalloon(line);
    if (line->m_Data.m_eChatType == WHISPER)
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_CHAT_WHISPER_ALARM);
}

void ChattingUI::AddSystemMsg(const std::string& text) { FieldChat::Add(ChatData::System(text)); }

void ChattingUI::SetFixedNotiData(const GSObject& joinReply) {
    if (!joinReply.ContainsKey("5") || joinReply.GetInt("4") != 0) {
        // The server sends each notice only once, but this may be another hero, whose chat doesn't have it yet.
        const auto& heard = lists.GetChatDataList(SYSTEM);
        if (fixedNotiData && std::ranges::find(heard, fixedNotiData) == heard.end()) AddChatDic(fixedNotiData);
        return;
    }
    const RecordReader read("pinned notice", joinReply);
    const std::string text = read.Get<std::string>("5");
    fixedNotiVersion = read.Get<int>("6");
    if (!fixedNotiData) fixedNotiData = std::make_shared<ChatData>();
    fixedNotiData->m_Data.m_eChatType = SYSTEM;
    fixedNotiData->m_Data.m_strChat = text; // the text may contain the server's markup
    fixedNotiData->FindAddress();
    AddChatDic(fixedNotiData);
}

void ChattingUI::ShowNew(const ChatData& line) {
    if (!view) return;
    for (const auto& box : {landView, portView}) // update both boxes, as the screen may be rotated
        if (box) box->AddChat(line);
    if (line.m_bLoadedChat || line.m_bClientPlayer()) return;
    const E_CHAT_TAP_TYPE tab = ChatTypeToTapType(line.m_Data.m_eChatType);
    g_bNewIconList[static_cast<size_t>(tab)] = true;
    g_OnShowNewIcon(tab);
}

/// Clears the boxes for another hero, whose chat starts empty.
void ChattingUI::ClearBoxes() {
    if (!lists.g_ChatDataList.empty()) return;
    for (const auto& box : {landView, portView})
        if (box) box->Clear();
}

void ChattingUI::HideNewIcon(E_CHAT_TAP_TYPE tab) {
    g_bNewIconList[static_cast<size_t>(tab)] = false;
    g_OnHideNewIcon(tab);
}

// Sending.

static bool IsCommand(const std::string& text) {
    return text == "NearbyStart" || text == "NearbyClose" || text == "NearbyInvite" || text == "NearbyUserList";
}

void ChattingUI::SendChatMessage(const std::string& strMsg, E_CHAT_TYPE eChatType, Ref<UserItemData> usingItem) {
    if (g_bEnableCommand && IsCommand(strMsg)) return;
    const std::string text = CommonUtil::PurificationOfLanguage(strMsg);
    switch (eChatType) {
        case CHANNEL:
        case LOCAL:
            if (flooding.g_bPanalty) return;
            if (eChatType == CHANNEL) ChatCommands::Chat_RequestChannelChat(text);
            else ChatCommands::Chat_RequestLocalChat(text);
            AddChat(text, eChatType);
            CountFlooding();
            break;
        case GUILD:
            if (!GuildManager::Instance()->g_ClientHasGuild()) {
                OrvaneUIManager::YesPopup(NoGuildText);
                break;
            }
            ChatCommands::Chat_RequestGuildChat(text);
            AddChat(text, GUILD);
            break;
        case PARTY:
            if (!PartyManager::Instance()->g_bClientIsOnParty()) break;
            ChatCommands::Chat_RequestPartyChat(text);
            AddChat(text, PARTY);
            break;
        case WHISPER:
            if (whisperTargetInfo.IsValid()) SendWhisper(text);
            break;
        case MEGAPHONE:
            if (usingItem) usingItem->ItemConsumer->Use(text);
            break;
        default: break;
    }
}

void ChattingUI::SendWhisper(const std::string& text) {
    const std::string& name = whisperTargetInfo.GetIdentifier();
    if (IsOwnCharacter(whisperTargetInfo.GetCID())) {
        TellBriefly(RefusalTexts::NotToYourself, NoticeSeconds);
        return OnWhisperRefused(text);
    }
    ChatCommands::Chat_RequestWisperChat(
        text, name, whisperTargetInfo.GetCID(),
        Bound(this, [this, text](const std::string& receiver) { AddChat(text, WHISPER, receiver); }),
        Bound(this, [this, text] { OnWhisperRefused(text); }));
}

void ChattingUI::AddChat(const std::string& msg, E_CHAT_TYPE chatType, const std::string& receiver) {
    const UserCharacterData& own = OwnData();
    const ChatLine line =
        ChatData::Said(own.CID, own.Name(), msg, chatType, receiver, AccountDataManager::Instance()->UserID);
    line->m_Data.shortReceiverName = receiver;
    AddChatDic(line);
}

void ChattingUI::CountFlooding() {
    if (!flooding.AddFlooding(Clock::RealTime())) return;
    g_OnStartPanalty();
    PartyMsgBar::Show(NoticeSeconds, PenaltyText);
}

void ChattingUI::OnFrame() {
    if (flooding.Update(Clock::RealTime(), Clock::DeltaTime())) g_OnEndPanalty();
    recordStateUpdateTimer -= Clock::DeltaTime();
    if (recordStateUpdateTimer >= 0) return;
    recordStateUpdateTimer = RecordUpdate;
    UserChattingRecord::UpdateRecordState();
}

// Channels.

void ChattingUI::SendJoinChannelReq(int nTargetChannel, bool showNoti) {
    joining.Ask(Protocol::REQUEST_JOIN_CHANNEL_CHAT, Keys({{"1", nTargetChannel}}), {},
                [this, showNoti](const RequestGuard::Answer& answer) {
                    if (answer.code == ResultCode::RESULT_PROTOCOL_FAIL_OK) return ChatNotice::Small(FullChannelText);
                    if (!answer) return;
                    m_nCurrChannel = RecordReader("chat channel", *answer.reply).Get<int>("1");
                    if (showNoti)
                        TellInField(
                            CommonUtil::ReplaceString(cText::GetText(OnChannelText), Format("{0:D3}", m_nCurrChannel)));
                    ChangeChatChennelEvent();
                });
}

void ChattingUI::OnUserRequestChangeChannel() {
    if (!ChatNotice::MayOpenWindow()) return;
    const bool lying = ScreenWrapper::CurScreenMode() == ScreenWrapper::ScreenMode::Landscape;
    const auto pad = As<ChattingChannelUI>(OrvaneUIManager::OpenUIControl(
        lying ? UIControlType::CHATTING_CHANNEL_POPUP : UIControlType::PORTRAIT_CHATTING_CHANNEL_POPUP));
    if (pad) pad->OnInputEntered = Bound(this, [this](int number) { EnterChannel(number); });
}

void ChattingUI::EnterChannel(int number) {
    if (number == m_nCurrChannel) return ChatNotice::Small(SameChannelText);
    if (number < 0 || number > ChattingChannelUI::LastChannel) return ChatNotice::Small(NoChannelText);
    for (const auto type : {UIControlType::CHATTING_CHANNEL_POPUP, UIControlType::PORTRAIT_CHATTING_CHANNEL_POPUP})
        CommonUtil::CloseUIByType(type);
    SendJoinChannelReq(number, true);
}

// Blocked players.

bool FieldChat::IsBlocked(const std::string& name) {
    const auto chat = ChatOfField();
    return chat && chat->ContainsBlackUser(name);
}

bool ChattingUI::ContainsBlackUser(const std::string& name) const {
    return !name.empty() && std::ranges::count(m_BlackList, name, &ChatBlackUser::m_strName) > 0;
}

void ChattingUI::AddBlackList(const ChatBlackUser& user) {
    if (user.m_strName.empty() || ContainsBlackUser(user.m_strName)) return;
    m_BlackList.push_back(user);
    OnAddBlackUser();
    ChatBlackListFile::Save(m_BlackList);
    PartyMsgBar::Show(NoticeSeconds, BlockedText);
}

void ChattingUI::RemoveBlackList(const ChatBlackUser& user) {
    const ChatBlackUser gone = user; // a copy, as `user` may refer to an element of the list
    if (gone.m_strName.empty()) return;
    std::erase(m_BlackList, gone);
    OnRemoveBlackUser();
    ChatBlackListFile::Save(m_BlackList);
    PartyMsgBar::Show(NoticeSeconds, UnblockedText);
}

void ChattingUI::LoadBlackList() { m_BlackList = ChatBlackListFile::Load(); }

// The box over the field.

void ChattingUI::ChangeFontSize() {
    if (++g_nFontSizeStep > LargestFont) g_nFontSizeStep = SmallestFont;
}

void ChattingUI::LoadView(BFUIPlacement& placement) {
    using enum BFUIPlacement::LayoutType;
    const auto make = [&](const char* name, BFUIPlacement::LayoutType layout) {
        const auto made = BattleFieldUI::InstantiateObject<BFChattingUIView>(name, placement.Slots(layout).chatting);
        if (made) made->OnClick.Add(this, &ChattingUI::OnClickView);
        return made;
    };
    landView = make("LandscapeBFChattingUIView", Landscape);
    portView = make("PortraitBFChattingUIView", Portrait);
    CharacterManager::Instance()->OnUpdateCurrUCD.Add(this, &ChattingUI::ClearBoxes);
    Bind();
}

void ChattingUI::SyncToScreenMode(BFUIPlacement&) { Bind(); }

void ChattingUI::Bind() {
    view = ScreenWrapper::UseLandscapeView() ? landView : portView;
    if (!view) return;
    view->Object().SetActive(activateChatting);
}

void ChattingUI::OnClickView() {
    if (!*ChattingPopupUI::Opened && !*PortraitChattingPopupUI::Opened && !ScreenWrapper::IsOpeningChatting())
        ScreenWrapper::RequestOpenChatting();
}

void ChattingUI::SetActive(bool state) {
    activateChatting = state;
    if (view) view->Object().SetActive(state);
}

void ChattingUI::SetZ(int nStep) {
    static constexpr float depths[] = {0, -150, -50};
    if (nStep < 0 || nStep >= std::ssize(depths)) return;
    for (const auto& each : {landView, portView})
        if (each)
            each->Object().SetLocalPosition(
                {each->Object().LocalPosition().x, each->Object().LocalPosition().y, depths[nStep]});
}

void ChattingUI::BeforePlacementDestroy() {
    view = landView = portView = nullptr;
    UserChattingRecord::Save();
}
