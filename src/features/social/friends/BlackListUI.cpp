#include "features/social/friends/BlackListUI.h"

#include "game/Window.h"
#include "game/chat/ChattingUI.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/chat/ChatData.h"

COMPONENT(BlackListTemplate);
COMPONENT(BlackListUI);

static constexpr int TextWhom = 262602, LongestPlayerName = 10;

static ChattingUI& Chat() { return *BattleFieldUI::Instance()->m_ChattingUI; }

void BlackListTemplate::NameFields(Fields& f) {
    f("m_textName", m_textName);
    f("m_textComment", m_textComment);
    f.Action("Remove", &BlackListTemplate::Remove);
}

void BlackListTemplate::Init(const ChatBlackUser& entry) {
    m_Data = entry;
    m_textName->SetText(ChatText::ShownName(entry.m_strName));
    m_textComment->SetText(CustomTextMesh::StripSymbols(entry.m_strComment));
}

void BlackListTemplate::Remove() { Chat().RemoveBlackList(ChatBlackUser(m_Data)); }

void BlackListUI::NameFields(Fields& f) {
    OrvaneUIPopup::NameFields(f);
    list.NameFields(f, "m_ScrollArea", "m_Template");
    f.Action("OnClickAddBlackList", &BlackListUI::OnClickAddBlackList);
}

void BlackListUI::OnWake() {
    Chat().OnAddBlackUser.Add(this, &BlackListUI::Repaint);
    Chat().OnRemoveBlackUser.Add(this, &BlackListUI::Repaint);
    Repaint();
}

void BlackListUI::Repaint() { list.Show(Chat().m_BlackList); }

void BlackListUI::OnClickAddBlackList() {
    const auto add = [](const std::string& name) {
        if (!name.empty()) Chat().AddBlackList({name, ""});
    };
    OrvaneUIManager::OpenUIControl(
        UIControlType::COMMON_POPUP_INPUT_TEXT,
        std::make_shared<CommonPopup_InputText>("", cText::GetText(TextWhom), add, 0, LongestPlayerName));
}
