/*
 * Begin sets the starting opacity, and OnFrame moves it on by the frame's time until one of the
 * instant methods finishes the fade; calling those directly cancels a running one.
 */
#include "features/gacha/show/MaskFader.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"

COMPONENT(MaskFader);

void MaskFader::NameFields(Fields& f) {
    f("mask", mask);
    f("time", time);
}

void MaskFader::Begin(bool in) {
    mask->Object().SetActive(true);
    mask->SetColor({0, 0, 0, in ? 0.f : 1.f});
    isFading = true;
    isFadingIn = in;
    elapsed = 0;
}

void MaskFader::ShowMaskInstantly() {
    isFading = false;
    mask->Object().SetActive(true);
    mask->SetColor({0, 0, 0, 1});
}

void MaskFader::HideMaskInstantly() {
    isFading = false;
    mask->Object().SetActive(false);
}

void MaskFader::OnFrame() {
    if (!isFading) return;
    if (elapsed < time) {
        elapsed += Clock::DeltaTime();
        const float part = std::min(elapsed / time, 1.f);
        return mask->SetColor({0, 0, 0, isFadingIn ? part : 1 - part});
    }
    isFadingIn ? ShowMaskInstantly() : HideMaskInstantly();
    // The fade is already over here and the callback is copied, so it may start another fade or
    // replace itself.
    if (const auto then = onMaskFullyShowUp) then();
}
