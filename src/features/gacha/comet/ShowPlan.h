#pragma once
#include <functional>
#include <vector>

class Fields;
struct Tier;

/// The comet's colour hints at the best prize, from worst to best.
enum class StarColor : int { Yellow, Blue, Pink, Rainbow };
StarColor ColorOf(const Tier& tier);

/// Probabilities of the comet's first colour; the remainder is for rainbow.
struct StarProb {
    float yellow = 0, blue = 0, pink = 0;
    void NameFields(Fields& f);
};

/// The random choices of one comet animation. They only affect how it looks: the prizes have already been drawn.
struct GachaResultDirectingInfo {
    struct Probability {
        float irisProb = 0.4f, fakeProb = 0.1f;
        std::vector<StarProb> tierToStartStarProb; // indexed by the best prize's tier: N, R, SR, SSR, UR, LR
        void NameFields(Fields& f);
    };
    StarColor startStarColor{}, endStarColor{};
    bool showIris = false;
    bool doFake = false; // whether the comet first pretends to stop at fakeStarColor
    StarColor fakeStarColor{};

    /// `random` returns numbers from 0 to 1.
    static GachaResultDirectingInfo Make(const Tier& best, const Probability& chances,
                                         const std::function<float()>& random);
};
