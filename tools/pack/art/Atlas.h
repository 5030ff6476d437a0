#pragma once
#include "engine/draw/Picture.h"

/// Many pictures on one. Each has its edge repeated around it, so that smoothing takes nothing from a neighbour.
struct Atlas {
    Picture picture;
    std::vector<Rect> places; // in texels, in the order of the pictures

    /// Throws a FormatError if they don't fit the largest texture that every phone takes.
    explicit Atlas(const std::vector<Picture>& pictures);
};
