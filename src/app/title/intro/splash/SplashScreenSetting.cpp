#include "app/title/intro/splash/SplashScreenSetting.h"

#include "engine/Fields.h"
#include "engine/draw/Texture.h"

Ref<SplashScreenSetting> SplashScreenSetting::OfTitle() {
    constexpr const char* name = "SplashScreenSetting";
    if (!Resources::Has(name, Resources::KindOf<SplashScreenSetting>())) return nullptr;
    return Resources::Load<SplashScreenSetting>(name);
}

void SplashScreenSetting::NameFields(Fields& f) {
    f("TextureSplashes", TextureSplashes);
    f("MovieSplashes", MovieSplashes);
    f("TransitionDelay", TransitionDelay);
}

void TextureSplash::NameFields(Fields& f) {
    f("order", order);
    f("tex", tex);
    f("duration", duration);
    f("fadeDuration", fadeDuration);
    f("fadeAnimation", fadeAnimation);
    f("BaseColor", BaseColor);
    f("FadeColor", FadeColor);
    f("IsOnlyInstallTime", IsOnlyInstallTime);
    f("Skippable", Skippable);
}

void MovieSplash::NameFields(Fields& f) {
    f("order", order);
    f("movieClipName", movieClipName);
    f("duration", duration);
    f("bgColor", bgColor);
    f("IsOnlyInstallTime", IsOnlyInstallTime);
}
