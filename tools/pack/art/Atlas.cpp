#include "tools/pack/art/Atlas.h"

#include "engine/Errors.h"

#include <numeric>

constexpr int longestSide = 4096;

static void Paste(Picture& onto, const Picture& picture, int left, int bottom) {
    for (int y = -1; y <= picture.height; y++) {
        const Color32* from = &picture.At(0, std::clamp(y, 0, picture.height - 1));
        Color32* to = &onto.At(left, bottom + y);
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
    int width = 1;
    for (const Picture& each : pictures) {
        area += (each.width + 2) * (each.height + 2);
        width = std::max(width, each.width + 2);
    }
    width = std::max(width, std::min(longestSide, static_cast<int>(std::sqrt(area) * 1.1)));

    // On shelves, the tallest first.
    int x = 0, shelf = 0, height = 1;
    for (const size_t i : order) {
        const Picture& each = pictures[i];
        if (x + each.width + 2 > width) x = 0, shelf = height;
        places[i] = {x + 1.f, shelf + 1.f, 1.f * each.width, 1.f * each.height};
        x += each.width + 2;
        height = std::max(height, shelf + each.height + 2);
    }
    if (std::max(width, height) > longestSide) throw FormatError("the pictures don't fit one texture");

    picture = Picture(width, height);
    for (size_t i = 0; i < pictures.size(); i++)
        Paste(picture, pictures[i], static_cast<int>(places[i].x), static_cast<int>(places[i].y));
}
