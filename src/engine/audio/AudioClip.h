#pragma once
#include "engine/Resources.h"

/// A sound in memory, loaded from a 16-bit mono .wav file.
struct AudioClip {
    std::string name;
    int rate = 22050;
    std::vector<int16_t> samples;

    float Length() const { return static_cast<float>(samples.size()) / static_cast<float>(rate); }
    static AudioClip FromWav(std::string_view bytes); // throws a FormatError
    std::string ToWav() const;
    static const ResourceKind Kind;
};
