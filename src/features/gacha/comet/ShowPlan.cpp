/*
 * Chooses the colours and tricks of one comet animation from the best prize's tier. Make fixes the
 * final colour first, then draws the iris, the first colour and the fake stop, each limited by
 * what was chosen before.
 */
#include "features/gacha/comet/ShowPlan.h"

#include "engine/Fields.h"
#include "ground/data/tables/sets/Tier.h"

using enum StarColor;
using DirectingInfo = GachaResultDirectingInfo;

StarColor ColorOf(const Tier& tier) {
    if (tier == *Tier::LR) return Rainbow;
    if (tier == *Tier::UR) return Pink;
    return tier == *Tier::SR || tier == *Tier::SSR ? Blue : Yellow;
}

void StarProb::NameFields(Fields& f) {
    f("yellow", yellow);
    f("blue", blue);
    f("pink", pink);
}
void DirectingInfo::Probability::NameFields(Fields& f) {
    f("irisProb", irisProb);
    f("fakeProb", fakeProb);
    f("tierToStartStarProb", tierToStartStarProb);
}

// Compares with running totals: for 0.5, 0.3 and 0.2, a random 0.6 gives Blue. The small addition
// keeps a random 1 from reaching Rainbow through rounding when the three add up to 1.
static StarColor Pick(const StarProb& row, float random) {
    constexpr float rounding = 0.000001f;
    const float yellow = row.yellow + rounding;
    if (random <= yellow) return Yellow;
    if (random <= yellow + row.blue) return Blue;
    return random <= yellow + row.blue + row.pink ? Pink : Rainbow;
}

DirectingInfo DirectingInfo::Make(const Tier& best, const Probability& chances, const std::function<float()>& random) {
    DirectingInfo plan{.endStarColor = ColorOf(best)};
    const StarProb row = chances.tierToStartStarProb.at(static_cast<size_t>(std::max(best.Order(), 0)));
    plan.showIris = best >= *Tier::UR && random() < chances.irisProb;
    if (!plan.showIris) plan.startStarColor = Pick(row, random());
    else if (const float rainbow = 1 - row.yellow - row.blue - row.pink; plan.endStarColor == Rainbow)
        plan.startStarColor = random() < row.pink / (row.pink + rainbow) ? Pink : Rainbow;
    else plan.startStarColor = Pink;
    plan.startStarColor = std::min(plan.startStarColor, plan.endStarColor); // the colour can only get better
    const int steps = static_cast<int>(plan.endStarColor) - static_cast<int>(plan.startStarColor);
    plan.doFake = steps > 0 && random() < chances.fakeProb;
    if (plan.doFake) {
        // The fake colour stays below the final one: from Yellow to Rainbow there are 3 steps, and
        // a random 0.5 gives step 1, Blue. The limit matters when random is exactly 1, which would
        // otherwise give step 3.
        const int step = std::min(static_cast<int>(random() * static_cast<float>(steps)), steps - 1);
        plan.fakeStarColor = StarColor{static_cast<int>(plan.startStarColor) + step};
    }
    return plan;
}
