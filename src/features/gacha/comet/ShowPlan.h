#pragma once
#include <functional>
#include <vector>

class Fields;
struct Tier;

/// What the comet's colour promises. A later one is better.
enum class StarColor : int { Yellow, Blue, Pink, Rainbow };
StarColor ColorOf(const Tier& tier);

/// How often the comet begins in which colour; what is left is for the rainbow.
struct StarProb {
    float yellow = 0, blue = 0, pink = 0;
    void NameFields(Fields& f);
};

/// How one show of the comet goes. Its chances are for the eye: the prizes are long drawn.
struct GachaResultDirectingInfo {
    struct Probability {
        float irisProb = 0.4f, fakeProb = 0.1f;
        std::vector<StarProb> tierToStartStarProb; // by the best tier: N, R, SR, SSR, UR, LR
        void NameFields(Fields& f);
    };
    StarColor startStarColor{}, endStarColor{};
    bool showIris = false;
    bool doFake = false; // it stops once on its way
    StarColor fakeStarColor{};

    /// `random` gives numbers from 0 to 1.
    static GachaResultDirectingInfo Make(const Tier& best, const Probability& chances,
                                         const std::function<float()>& random);
};
