#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"

#include <deque>

class CustomTextMesh;
struct ChatData;

/// The latest chat lines, shown over the field in a box that opens the chat.
class BFChattingUIView : public Component {
public:
    Signal<> OnClick;
    void AddChat(const ChatData& line);
    void Clear();
    void Click() { OnClick(); }
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> lineTemplate;
    Ref<SceneObject> invitation; // shown until someone has said something
    int maxTemplateCount = 3;
    float lineHeight = 2.5f;
    std::deque<Ref<CustomTextMesh>> templateInstList; // oldest first
};
