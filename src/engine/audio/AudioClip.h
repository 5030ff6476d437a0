#pragma once
#include "engine/Resources.h"

/// A sound in memory, from a .wav file of one channel and 16 bits.
struct AudioClip {
    std::string name;
    int rate = 22050;
    std::vector<int16_t> samples;

    float Length() const { return static_cast<float>(samples.size()) / static_cast<float>(rate); }
    static AudioClip FromWav(std::string_view bytes); // throws a FormatError
    std::string ToWav() const;
    static const ResourceKind Kind;
};
