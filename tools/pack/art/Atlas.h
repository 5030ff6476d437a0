#pragma once
#include "engine/draw/Picture.h"

/// Many pictures combined into one. Each one's edge is repeated around it, so that smoothing never mixes neighbours.
struct Atlas {
    Picture picture;
    std::vector<Rect> places; // in texels, in the order of the pictures

    /// Throws a FormatError if they don't fit into the largest texture that every phone supports.
    explicit Atlas(const std::vector<Picture>& pictures);
};
