#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"
#include "ground/ui/widgets/effects/AnimatedText.h"

class CustomTextMesh;

/// Plays an AnimatedText on centred lines. Each character is a separate text object.
class AnimatedTextShower : public Component {
public:
    Ref<CustomTextMesh> textTemalate; // for one character, anchored in the middle
    float lineInterval = 0;
    float shakeRadius = 0;
    float shakeWeight = 0;  // how far a shaking character moves towards its target in each frame, as a fraction
    Vector2 appearStartPos; // where a moving character starts; it leaves to the opposite side

    float Width = 0, Height = 0; // size of the text; set by Appear

    void Appear(const AnimatedText& text);
    void Disappear(); // starts now, one character after another
    void Hide();      // hides everything at once

    void NameFields(Fields& f) override;
    void OnStart() override;
    void OnFrame() override;

private:
    struct TextHandle {
        Ref<CustomTextMesh> textMesh;
        AnimatedText::AnimData data;
        float timeToDisappear, width;
        Vector2 originPos{}, showAnimCenter{}; // position in the line, and the position without shaking
        bool textActivated = false, appearingFinished = false, isDisappeared = false;
    };
    Ref<CustomTextMesh> Instance(size_t index);
    void BatchTextsOnLine();
    bool Update(TextHandle& character); // false once the character has disappeared
    void Pose(TextHandle& character, float shown, Vector2 away);

    std::vector<Ref<CustomTextMesh>> instanceList;
    std::vector<TextHandle> textHandleList;
    float elapsedTime = 0;
};
