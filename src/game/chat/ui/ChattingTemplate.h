#pragma once
#include "ground/core/FromAbove.h"
#include "ground/ui/widgets/text/TextButtonOwner.h"
#include "user/chat/ChatData.h"
#include "user/chat/ChatTypes.h"

class CommonTextLayout;
class Kit2dSprite;

/// "Isa:" before what she says, in the colour of her line; a received whisper comes "From.Isa:". Nothing for a notice.
/// Marked, the name of another player is a button.
std::string SenderPart(const ChatData& line, bool isMarked);

/// Into the room of a dungeon that was promoted in a line.
inline constinit FromAbove<void(const DungeonPromoteData& promotion)> JoinPromotedDungeon;

/// A line in a window of the chat. Names, what was dropped, web addresses and promotions can be touched.
class ChattingTemplate : public TextButtonOwner {
public:
    using OnClickEvent = std::function<void(const ChatLine&, Ref<SceneObject>)>;

    /// The width is in world units; `fontScale` counts on top of the style's size.
    void Init(const ChatLine& line, float width, float fontScale, E_CHAT_INIT_TYPE form,
              OnClickEvent onClickSender = {});
    void Reset();
    void KeepToOneLine(); // what is too long is cut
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
