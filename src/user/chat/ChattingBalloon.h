#pragma once
#include "engine/Component.h"
#include "user/chat/ChatSaveData.h"

class CustomTextMesh;
class Kit2dSprite;

/// A speech balloon over a character's head. At the edge of the screen it moves inwards, as far as its tail allows.
class ChattingBalloon : public Component {
public:
    /// Shows a message, which must already be safe to show, and replaces the current one.
    void Init(E_CHAT_TYPE type, const std::string& msg, float time);
    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    Routine Show(float time);
    Ref<Kit2dSprite> balloon, balloonTail;
    Ref<CustomTextMesh> showMsg;
    Ref<SceneObject> body; // the part of the balloon that grows and shrinks
};
