#include "game/gathering/GatheringKind.h"

#include "game/character/effects/PlayerEffect.h"

#include <algorithm>

using enum E_SOUND_PLAY_CONDITION;
using enum eGatherType;
using Effect = PlayerEffect;

// clang-format off
static constexpr GatheringKind kinds[] = {
    {Herb,    "Herbs_1",   "Herbs_2",   false, 1, 1,  SE_CHAR_PLANTCOLLECTING, -1, 1,  &Effect::herbEffect,    262814, 262826},
    {Fishing, "Fishing_1", "Fishing_2", false, 1, -1, SE_CHAR_FISHING,         0,  1,  nullptr,                262811, 262823},
    {Mining,  "Mining_1",  "Mining_2",  true,  1, 1,  SE_CHAR_MINING,          -1, -1, &Effect::miningEffect,  262812, 262824},
    {Logging, "Logging_1", "Logging_2", true,  1, 1,  SE_CHAR_FELLING,         -1, 1,  &Effect::loggingEffect, 262813, 262825},
    {Digging, nullptr,     "shovel_1",  true,  1, -1, SE_CHAR_DIGGING,         -1, -1, &Effect::diggingEffect, 262815, 262827},
    {Drill,   nullptr,     "drill_1",   true,  0, -1, SE_CHAR_DRILL,           -1, 1,  &Effect::drillEffect,   262816, 262828},
};
// clang-format on

const GatheringKind& GatheringKind::Of(eGatherType type) {
    const auto found = std::ranges::find(kinds, type, &GatheringKind::type);
    return found != std::end(kinds) ? *found : kinds[0];
}

std::string GatheringKind::Clip(const char* name, bool leftOfPoint) const {
    if (!name) return "";
    return std::string("Std_Gather_") + name + (!sided ? "" : leftOfPoint ? "_L" : "_R");
}
