#pragma once
#include "engine/AnimationCurve.h"
#include "engine/DataAsset.h"
#include "engine/Vector.h"

class Texture;

struct TextureSplash {
    int order = 0; // lowest first, among pictures and movies
    std::shared_ptr<Texture> tex;
    float duration = 0, fadeDuration = 0; // the first includes both fades
    AnimationCurve fadeAnimation = AnimationCurve::Linear();
    Color BaseColor, FadeColor{0, 0, 0, 1};
    bool IsOnlyInstallTime = false; // until the terms are accepted
    bool Skippable = false;
    void NameFields(Fields& f);
};

struct MovieSplash {
    int order = 0;
    std::string movieClipName;
    float duration = 0; // the system's player knows better
    Color bgColor{0, 0, 0, 1};
    bool IsOnlyInstallTime = false;
    void NameFields(Fields& f);
};

/// A list of logos and movies.
class SplashScreenSetting : public DataAsset {
public:
    std::vector<TextureSplash> TextureSplashes;
    std::vector<MovieSplash> MovieSplashes;
    float TransitionDelay = 0.033f; // between two

    bool HasSplash() const { return !TextureSplashes.empty() || !MovieSplashes.empty(); }
    static Ref<SplashScreenSetting> OfTitle(); // absent in a build without one
    void NameFields(Fields& f) override;
};
