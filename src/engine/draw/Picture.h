#pragma once
#include "engine/Vector.h"

#include <functional>
#include <string>
#include <string_view>
#include <vector>

/// Pixels in memory, row by row from the bottom up, like texture coordinates.
struct Picture {
    int width = 0, height = 0;
    std::vector<Color32> pixels;

    Picture() = default;
    Picture(int width, int height, Color32 fill = {0, 0, 0, 0});

    bool Empty() const { return pixels.empty(); }
    Color32& At(int x, int y) { return pixels[static_cast<size_t>(y * width + x)]; }
    const Color32& At(int x, int y) const { return pixels[static_cast<size_t>(y * width + x)]; }

    /// False for a size that no device can show, or that a file of this length can't contain.
    static bool IsPossible(size_t width, size_t height, size_t fileSize);
    /// Reads a PNG file; throws a FormatError if the bytes aren't one or the picture is too large.
    static Picture FromPng(std::string_view bytes);
    /// Reads a PNG file into memory that the caller provides for a picture of this size.
    static void ReadPng(std::string_view bytes, const std::function<void*(int width, int height)>& room);
    /// quickly: takes half the time, but the file is larger.
    std::string ToPng(bool quickly = false) const;
};
