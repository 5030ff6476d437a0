#pragma once
#include "engine/SceneObject.h"

#include <functional>

class Kit2dSprite;

/// Fades a black mask in and out, in game time.
class MaskFader : public Component {
public:
    std::function<void()> onMaskFullyShowUp; // called at the end of each fade, in or out

    void ShowMask() { Begin(true); }
    void HideMask() { Begin(false); }
    void ShowMaskInstantly();
    void HideMaskInstantly();

    void NameFields(Fields& f) override;
    void OnFrame() override;

private:
    void Begin(bool in);
    Ref<Kit2dSprite> mask;
    float time = 0, elapsed = 0;
    bool isFading = false, isFadingIn = false;
};
