#pragma once
#include "engine/PerRun.h"
#include "game/chat/ChattingUI.h"
#include "game/chat/ui/ChattingTemplate.h"
#include "ground/ui/framework/layout/RTScrollableArea.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

class CommonButton;
class CustomInputText;
class CustomTextMesh;
class Kit2dUIToggleButtonGroup;
class RootRectTransform;
struct PartyInviteMember;

enum class E_CHAT_VIEW_TYPE : int { NORMAL = 0, EXTEND = 1 };
enum class E_CHAT_EXTEND_TYPE : int { SYSTEM = 0, DROP = 1, CHAT = 2 };

/// The common part of the two chat windows: tabs over one list of messages, strips with the latest notices, the text
/// input, and a menu for a message's sender. Open one with ScreenWrapper::RequestOpenChatting.
class ChatWindow : public OrvaneUIPopup {
public:
    void SetWhisperChat(const WhisperTargetData& target);
    /// Asks the player for a comment, then blocks the sender with this name.
    static void BlockUser(const std::string& name);

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;
    static constexpr int MostLines = 500;

protected:
    enum class Megaphone { None = -1, Basic = 0, Luxury = 1 };
    virtual E_CHAT_INIT_TYPE Form() const = 0;
    virtual float FontScale() const { return 1; }
    virtual bool MaySelect(E_CHAT_TAP_TYPE tab) = 0; // if the tab can't be selected, tells the player why
    virtual void OnTabShown() {}
    virtual Megaphone ChosenMegaphone() const = 0;
    virtual bool KeepsTextWithoutMegaphone() const = 0;
    virtual bool ExtendedShows(const ChatData& line) const = 0;
    virtual ChatLists::Lines ExtendedLines() const = 0;
    virtual void ShowNotice(const ChatLine& line) = 0; // shows the notice in the strip for its kind
    virtual void RepaintStrips() = 0;
    virtual void BlockSending(bool blocked) = 0;

    static ChattingUI& Chat(); // throws AbsentError if there is no chat
    void SelectTab(E_CHAT_TAP_TYPE tab);
    void ShowView(E_CHAT_VIEW_TYPE view, E_CHAT_EXTEND_TYPE extend);
    void RepaintTabs();
    void RepaintSending();
    void RepaintLines();
    void AddLine(const ChatLine& line);
    void ShowLine(ChattingTemplate& view, const ChatLine& line, bool canTouchSender);
    // the line is as long as the strip, up to the button on its right
    Ref<ChattingTemplate> MakeStripLine(const Ref<SceneObject>& place);
    void ShowInStrip(ChattingTemplate& view, const ChatLine& line);
    ChattingTemplate::OnClickEvent OnSender();

    E_CHAT_TAP_TYPE m_eCurrTapType = E_CHAT_TAP_TYPE::NORMAL;
    E_CHAT_VIEW_TYPE m_eCurrViewType = E_CHAT_VIEW_TYPE::NORMAL;
    E_CHAT_EXTEND_TYPE m_eCurrExtendType = E_CHAT_EXTEND_TYPE::CHAT;
    Ref<RootRectTransform> layout;
    Ref<Kit2dUIToggleButtonGroup> m_MainTap;
    Ref<ChattingTemplate> m_ChattingTemplate;
    Ref<CommonButton> m_btnSend, channelChangeButton, m_btnWispherTarget;
    Ref<CustomInputText> m_InputText;

private:
    void OnTabPressed();
    void OnNewLine(const ChatLine& line);
    void OnClickSend();
    void TakeBack(const std::string& whisper);
    void OnReturn();
    bool PassesRepeatGuard(const std::string& text);
    void OnClickWhisperTarget();
    void RepaintWhisperTarget();
    void OnClickFontSize();
    void RepaintFontSize();

    void AskForSender(const ChatLine& line, Vector3 at);
    void ShowSender(const ChatLine& line, const std::string& name, Vector3 at);
    void OnClickDetail();
    void OnClickInvite();
    void OnClickWhisper();
    void OnClickReport();

    Ref<RTScrollableArea> scrollArea;
    Ref<class ChatLineSlot> lineSlot;
    Ref<ChattingTemplate> measuringLine; // invisible; used to measure the height of lines
    Ref<SceneObject> strips, extended;
    Ref<CustomTextMesh> extendHeader;
    Ref<CommonButton> m_btnExtend_System, m_btnExtend_Drop, m_btnExtend_Chatting, m_btnReduce, m_btnChangeFontSize;
    Ref<SceneObject> m_CharInfoPopup; // the menu for a message's sender
    Ref<CustomTextMesh> levName;
    Ref<CommonButton> detailBtn, m_btnPartyInvite, whisperBtn, m_btnBlockUser, btnReport, closeBtn;
    ChatLine m_SelectedChat; // the message whose sender was tapped
    std::shared_ptr<PartyInviteMember> m_CurrMember;
    std::deque<RTScrollableArea::ISlotReference> shownLines;
    std::unique_ptr<Handlers> listening;
    bool isSetUp = false;
};

/// The chat window of a landscape screen, over the field.
class ChattingPopupUI : public ChatWindow {
public:
    inline static PerRun<bool> Opened;
    void SetScreen(const OpenRequest& data) override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

protected:
    E_CHAT_INIT_TYPE Form() const override { return E_CHAT_INIT_TYPE::POPUP; }
    bool MaySelect(E_CHAT_TAP_TYPE tab) override;
    void OnTabShown() override;
    Megaphone ChosenMegaphone() const override;
    bool KeepsTextWithoutMegaphone() const override { return true; }
    bool ExtendedShows(const ChatData&) const override { return true; }
    ChatLists::Lines ExtendedLines() const override;
    void ShowNotice(const ChatLine& line) override;
    void RepaintStrips() override;
    void BlockSending(bool blocked) override;

private:
    void RepaintMarks();
    Ref<SceneObject> m_trSystemList, m_trDropList;
    Ref<class Kit2dUIToggleButton> megaphoneTypeButton;
    std::vector<Ref<SceneObject>> m_NewIconList; // by tab
    Ref<ChattingTemplate> m_ChatList_System;
    std::deque<Ref<ChattingTemplate>> m_ChatList_Drop; // the strips for drops, from top to bottom
    int maxCharacterLength = 0;
    std::unique_ptr<Handlers> marks;
};

/// The chat window of a portrait screen, below the game, which shrinks to make room for it.
class PortraitChattingPopupUI : public ChatWindow {
public:
    inline static PerRun<bool> Opened;
    /// Whether a window may open now. False while another window covers the chat.
    static bool CanOpenUI();
    static std::string GetCantOpenUIText();

    void SetScreen(const OpenRequest& data) override;
    void Close() override; // the window closes a moment later
    void OnStart() override;
    void OnFrame() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

protected:
    E_CHAT_INIT_TYPE Form() const override { return E_CHAT_INIT_TYPE::PORTRAIT_POPUP; }
    float FontScale() const override;
    bool MaySelect(E_CHAT_TAP_TYPE tab) override;
    void OnTabShown() override;
    Megaphone ChosenMegaphone() const override;
    bool KeepsTextWithoutMegaphone() const override { return false; }
    bool ExtendedShows(const ChatData& line) const override;
    ChatLists::Lines ExtendedLines() const override;
    void ShowNotice(const ChatLine& line) override;
    void RepaintStrips() override;
    void BlockSending(bool blocked) override;

private:
    void PlaceBelowGame();
    void OnClickClose();
    void OnClickChatType();
    void Choose(Megaphone kind);
    void RepaintChatType();
    Routine CloseSoon();

    Ref<SceneObject> systemChatRoot, dropChatRoot, chattingTypePopup, chattingTypeSelection;
    Ref<ChattingTemplate> systemChat, dropChat;
    Ref<CommonButton> chattingTypePopupButton;
    std::vector<Ref<CommonButton>> chattingTypeButtons;
    Megaphone curSelectedChatType = Megaphone::None; // the kind of message to send; None: a normal one
    bool isClosing = false;
};
