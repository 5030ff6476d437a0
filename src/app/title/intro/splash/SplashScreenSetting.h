#pragma once
#include "engine/AnimationCurve.h"
#include "engine/DataAsset.h"
#include "engine/Vector.h"

class Texture;

struct TextureSplash {
    int order = 0; // lowest first; movies and pictures share one order
    std::shared_ptr<Texture> tex;
    float duration = 0, fadeDuration = 0; // duration includes both fades
    AnimationCurve fadeAnimation = AnimationCurve::Linear();
    Color BaseColor, FadeColor{0, 0, 0, 1};
    bool IsOnlyInstallTime = false; // only shown until the player accepts the terms
    bool Skippable = false;
    void NameFields(Fields& f);
};

struct MovieSplash {
    int order = 0;
    std::string movieClipName;
    float duration = 0; // unused: the system's player plays the whole movie
    Color bgColor{0, 0, 0, 1};
    bool IsOnlyInstallTime = false;
    void NameFields(Fields& f);
};

/// A list of logos and movies.
class SplashScreenSetting : public DataAsset {
public:
    std::vector<TextureSplash> TextureSplashes;
    std::vector<MovieSplash> MovieSplashes;
    float TransitionDelay = 0.033f; // between two pictures or movies

    bool HasSplash() const { return !TextureSplashes.empty() || !MovieSplashes.empty(); }
    static Ref<SplashScreenSetting> OfTitle(); // null if this build has none
    void NameFields(Fields& f) override;
};
