#pragma once
#include "engine/Component.h"
#include "user/chat/ChatSaveData.h"

class CustomTextMesh;
class Kit2dSprite;

/// What a character has just said, over its head; at the screen's edge further in, as far as the tail allows.
class ChattingBalloon : public Component {
public:
    /// The message is ready to be shown. It replaces the one that shows.
    void Init(E_CHAT_TYPE type, const std::string& msg, float time);
    void NameFields(Fields& f) override;
    void OnLateFrame() override;

private:
    Routine Show(float time);
    Ref<Kit2dSprite> balloon, balloonTail;
    Ref<CustomTextMesh> showMsg;
    Ref<SceneObject> body; // that grows and shrinks
};
