#pragma once
#include "ground/core/Hook.h"
#include "ground/ui/widgets/text/TextButtonOwner.h"
#include "user/chat/ChatData.h"
#include "user/chat/ChatTypes.h"

class CommonTextLayout;
class Kit2dSprite;

/// The sender in front of a message, such as "Isa:", or "From.Isa:" for a received whisper. Empty for a notice. With
/// `isMarked`, another player's name becomes a button.
std::string SenderPart(const ChatData& line, bool isMarked);

/// Joins the room of a dungeon that was advertised in a chat message.
inline constinit Hook<void(const DungeonPromoteData& promotion)> JoinPromotedDungeon;

/// A message in a chat window. Names, dropped items, web addresses and advertised parties can be tapped.
class ChattingTemplate : public TextButtonOwner {
public:
    using OnClickEvent = std::function<void(const ChatLine&, Ref<SceneObject>)>;

    /// `width` is in world units; `fontScale` multiplies the style's font size.
    void Init(const ChatLine& line, float width, float fontScale, E_CHAT_INIT_TYPE form,
              OnClickEvent onClickSender = {});
    void Reset();
    void KeepToOneLine(); // cuts off text that is too long
    float Height() const;
    void Wire(CommonButton& button) override;
    void NameFields(Fields& f) override;

private:
    void OnClickSender();
    void OnClickLink();
    void OnClickItem();
    void OnClickPet();
    void OnClickPartyPromote();
    void OnClickDungeonPartyPromote();

    Ref<CommonTextLayout> m_TextChat;
    Ref<Kit2dSprite> bg;
    ChatLine m_ChatData;
    OnClickEvent m_OnClickEvent;
};
