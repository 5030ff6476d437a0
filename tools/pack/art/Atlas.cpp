/*
 * Packs pictures into one texture, in rows from the tallest picture to the lowest. The constructor
 * tries several widths with PlaceOnShelves, keeps the one with the smallest area, and then copies
 * the pixels with Paste. Each picture takes two more texels than its size in both directions, for
 * its repeated edge.
 */
#include "tools/pack/art/Atlas.h"

#include "engine/Errors.h"
#include "tools/pack/art/Canvas.h"

#include <numeric>

/// Places the pictures in rows, in this order, and returns the height of all rows together.
static int PlaceOnShelves(const std::vector<Picture>& pictures, const std::vector<size_t>& order, int width,
                          std::vector<Rect>& places) {
    int x = 0, shelf = 0, height = 1;
    for (const size_t i : order) {
        const Picture& each = pictures[i];
        // At width 20, pictures 8 texels wide take 10 each: two fill a row and the third starts
        // the next one.
        if (x + each.width + 2 > width) {
            x = 0;
            shelf = height;
        }
        places[i] = {x + 1.f, shelf + 1.f, 1.f * each.width, 1.f * each.height};
        x += each.width + 2;
        height = std::max(height, shelf + each.height + 2);
    }
    return height;
}

static void Paste(Picture& onto, const Picture& picture, int left, int bottom) {
    for (int y = -1; y <= picture.height; y++) {
        const Color32* from = &picture.At(0, std::clamp(y, 0, picture.height - 1));
        Color32* to = &onto.At(left, bottom + y);
        // Writes one texel beyond the picture on each side, so `left` and `bottom` must be at
        // least 1, as PlaceOnShelves ensures.
        std::copy_n(from, picture.width, to);
        to[-1] = from[0];
        to[picture.width] = from[picture.width - 1];
    }
}

Atlas::Atlas(const std::vector<Picture>& pictures) : places(pictures.size()) {
    std::vector<size_t> order(pictures.size());
    std::iota(order.begin(), order.end(), 0);
    std::stable_sort(order.begin(), order.end(),
                     [&](size_t a, size_t b) { return pictures[a].height > pictures[b].height; });

    double area = 0;
    int least = 1;
    for (const Picture& each : pictures) {
        area += (each.width + 2) * (each.height + 2);
        least = std::max(least, each.width + 2);
    }
    // Use the width that wastes least space, as each texel takes memory on the phone.
    int width = 0, height = 0;
    const int square = static_cast<int>(std::sqrt(area));
    for (int tried = std::max(least, square * 3 / 4); tried <= std::max(least, square * 3 / 2); tried += 8) {
        const int reached = PlaceOnShelves(pictures, order, tried, places);
        if (std::max(tried, reached) > LongestSide) continue;
        if (height == 0 || int64_t{tried} * reached < int64_t{width} * height) {
            width = tried;
            height = reached;
        }
    }
    // Without pictures the height is 1, not 0, so an empty list gives a tiny texture and no error.
    if (height == 0) throw FormatError("the pictures don't fit one texture");
    // Places still holds the result of the last width tried, not of the best one.
    PlaceOnShelves(pictures, order, width, places);

    picture = Picture(width, height);
    for (size_t i = 0; i < pictures.size(); i++)
        Paste(picture, pictures[i], static_cast<int>(places[i].x), static_cast<int>(places[i].y));
}
