#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"
#include "ground/ui/widgets/effects/AnimatedText.h"

class CustomTextMesh;

/// Plays an AnimatedText on centred rows, with a text of its own for each character.
class AnimatedTextShower : public Component {
public:
    Ref<CustomTextMesh> textTemalate; // of one character, anchored in its middle
    float lineInterval = 0;
    float shakeRadius = 0;
    float shakeWeight = 0;  // the share of the way to a trembling target that a frame takes
    Vector2 appearStartPos; // where a moving character comes from; it leaves to the other side

    float Width = 0, Height = 0; // of the text, after Appear

    void Appear(const AnimatedText& text);
    void Disappear(); // from now on, one character after the other
    void Hide();      // at once

    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;

private:
    struct TextHandle {
        Ref<CustomTextMesh> textMesh;
        AnimatedText::AnimData data;
        float timeToDisappear, width;
        Vector2 originPos{}, showAnimCenter{}; // its place in the row, and where it is without the trembling
        bool textActivated = false, appearingFinished = false, isDisappeared = false;
    };
    Ref<CustomTextMesh> Instance(size_t index);
    void BatchTextsOnLine();
    bool Update(TextHandle& character); // false once it is gone
    void Pose(TextHandle& character, float shown, Vector2 away);

    std::vector<Ref<CustomTextMesh>> instanceList;
    std::vector<TextHandle> textHandleList;
    float elapsedTime = 0;
};
