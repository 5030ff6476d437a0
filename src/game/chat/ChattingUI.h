#pragma once
#include "engine/Signal.h"
#include "game/hud/placement/BFUIPlacement.h"
#include "ground/core/PerHero.h"
#include "ground/net/RequestGuard.h"
#include "user/chat/ChatBlackUser.h"
#include "user/chat/ChatLists.h"
#include "user/chat/ChatTypes.h"
#include "user/chat/FloodGuard.h"
#include "user/chat/WhisperTarget.h"

#include <array>

class BFChattingUIView;
class UserItemData;

/// The chat messages of one hero, and the target of their whispers.
struct HeroChat {
    ChatLists lists;
    // for each tab, whether it has new messages
    std::array<bool, static_cast<size_t>(E_CHAT_TAP_TYPE::MAX)> g_bNewIconList{};
    NormalWhisperTargetInfo whisperTargetInfo;
};

/// The chat of the field: stores and sends messages, and knows the channel, the whisper target and the blocked players.
/// The windows and the box over the field show its data and follow its events.
///     if (const auto chat = BattleFieldUI::Instance()->m_ChattingUI) chat->AddChatDic(ChatData::System(text));
class ChattingUI : public IBFUIUsingPlacement, public OfHero<HeroChat> {
public:
    // Lines.

    void AddChatDic(const ChatLine& line);             // ignored if the line's sender is blocked
    static void AddSystemMsg(const std::string& text); // does nothing if there is no HUD
    static void Log(const std::string& text) { AddSystemMsg(text); }
    Signal<const ChatLine&> g_OnAddChatting;

    /// Adds the pinned notice from the reply to a join. Call on every join.
    void SetFixedNotiData(const GSObject& joinReply);
    ChatLine fixedNotiData;
    int fixedNotiVersion = 0;

    void HideNewIcon(E_CHAT_TAP_TYPE tab);
    Signal<E_CHAT_TAP_TYPE> g_OnShowNewIcon, g_OnHideNewIcon;

    // Sending.

    bool g_bEnableCommand = false; // if true, certain words are commands, and aren't sent
    void SendChatMessage(const std::string& strMsg, E_CHAT_TYPE eChatType, Ref<UserItemData> usingItem = nullptr);

    // true if the player can't write for a while, after writing too much
    bool g_bPanalty() const { return flooding.g_bPanalty; }
    Signal<> g_OnStartPanalty, g_OnEndPanalty;
    Signal<const std::string&> OnWhisperRefused; // passes the text of the whisper

    // Channels.

    void Init() { SendJoinChannelReq(0, false); } // call before each join of a map; the server chooses the channel
    void SendJoinChannelReq(int nTargetChannel, bool showNoti);
    void OnUserRequestChangeChannel();
    int m_nCurrChannel = 0;
    Signal<> ChangeChatChennelEvent;

    // Blocked players. The list is stored on the device; each change is shown on the message bar.

    std::vector<ChatBlackUser> m_BlackList;
    bool ContainsBlackUser(const std::string& name) const;
    bool IsBlackUser(const std::string& senderName, int /*cid*/) const { return ContainsBlackUser(senderName); }
    bool IsBlackUser(const ChatData& line) const { return ContainsBlackUser(line.m_strSenderName()); }
    void AddBlackList(const ChatBlackUser& user); // does nothing if the user is already blocked
    void RemoveBlackList(const ChatBlackUser& user);
    void LoadBlackList();
    Signal<> OnAddBlackUser, OnRemoveBlackUser;

    // Appearance.

    /// Switches the windows to the next font size; after the largest comes the smallest.
    void ChangeFontSize();
    int g_nFontSizeX() const { return 100 + 20 * g_nFontSizeStep; } // percent
    float g_fFontSizeX() const { return g_nFontSizeX() / 100.f; }

    void SetActive(bool state);
    void SetZ(int nStep); // the box's depth: 0 normal, 1 in front, 2 in between

    bool RequireDestroy() const override { return true; }
    void LoadView(BFUIPlacement& placement) override;
    void SyncToScreenMode(BFUIPlacement& placement) override;
    void BeforePlacementDestroy() override;
    void OnFrame() override;

private:
    void AddChat(const std::string& msg, E_CHAT_TYPE chatType, const std::string& receiver = {});
    void SendWhisper(const std::string& text);
    void CountFlooding();
    void ShowNew(const ChatData& line);
    void ClearBoxes();
    void EnterChannel(int number);
    void Bind();
    void OnClickView();

    FloodGuard flooding;
    RequestGuard joining;
    float recordStateUpdateTimer = 10;
    int g_nFontSizeStep = 0;
    bool activateChatting = true;
    Ref<BFChattingUIView> view, landView, portView;
};
