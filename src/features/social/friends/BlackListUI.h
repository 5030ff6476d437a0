#pragma once
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/RowList.h"
#include "user/chat/ChatBlackUser.h"

class CustomTextMesh;

/// A blocked player, with the comment that was written about him.
class BlackListTemplate : public Component {
public:
    void Init(const ChatBlackUser& entry);
    void NameFields(Fields& f) override;

private:
    void Remove();
    ChatBlackUser m_Data;
    Ref<CustomTextMesh> m_textName, m_textComment;
};

/// The players whom the chat keeps away. It follows the chat's list.
class BlackListUI : public OrvaneUIPopup {
public:
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    void Repaint();
    void OnClickAddBlackList();
    RowList<BlackListTemplate> list;
};
