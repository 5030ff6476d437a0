#pragma once
#include "engine/Vector.h"

#include <cstdint>
#include <utility>
#include <vector>

/// The pixels of the screen that nothing opaque hides yet. Objects are added from front to back, and each has to be
/// drawn only where it isn't hidden. Rectangles are in whole pixels.
class Uncovered {
public:
    /// Starts over with a screen of which nothing is hidden.
    void Reset(const Rect& screen);
    void Cover(const Rect& hidden);
    /// A rectangle around all pixels that aren't hidden.
    const Rect& Rest() const { return rest; }
    bool IsHidden(const Rect& part) const;

private:
    struct Words { // the words of `hiddenPixels` that contain some pixels of a row
        size_t first, last;
        uint64_t inFirst, inLast; // the bits of these pixels in the first and in the last word
        uint64_t BitsIn(size_t word) const {
            return (word == first ? inFirst : ~uint64_t{0}) & (word == last ? inLast : ~uint64_t{0});
        }
    };
    Words WordsOf(const Rect& part) const;
    const uint64_t* Row(float y) const { return &hiddenPixels[static_cast<size_t>(y - screen.y) * wordsInRow]; }
    uint64_t* Row(float y) { return const_cast<uint64_t*>(std::as_const(*this).Row(y)); }
    Rect screen, rest;
    size_t wordsInRow = 0;
    std::vector<uint64_t> hiddenPixels; // a bit for each pixel
};
