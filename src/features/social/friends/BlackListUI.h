#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"
#include "user/chat/ChatBlackUser.h"

class CustomTextMesh;

/// A blocked player, with the comment that was saved for them.
class BlackListTemplate : public Component {
public:
    void Init(const ChatBlackUser& entry);
    void NameFields(Fields& f) override;

private:
    void Remove();
    ChatBlackUser m_Data;
    Ref<CustomTextMesh> m_textName, m_textComment;
};

/// The players who are blocked in the chat. Updated when the chat's list changes.
class BlackListUI : public OrvaneUIPopup {
public:
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void Repaint();
    void OnClickAddBlackList();
    RowList<BlackListTemplate> list;
};
