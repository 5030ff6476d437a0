#include "engine/draw/Picture.h"

#include "engine/Errors.h"
#include "engine/Log.h"

#include <png.h>

bool Picture::IsPossible(size_t width, size_t height, size_t fileSize) {
    constexpr size_t largestSide = 16384, mostPixels = 4096 * 8192, mostPerByte = 1032 * 8;
    return std::max(width, height) <= largestSide && width * height <= std::min(mostPixels, fileSize * mostPerByte);
}

Picture::Picture(int width, int height, Color32 fill)
    : width(width), height(height), pixels(static_cast<size_t>(width) * static_cast<size_t>(height), fill) {}

Picture Picture::FromPng(std::string_view bytes) {
    Picture picture;
    ReadPng(bytes, [&](int width, int height) {
        picture = Picture(width, height);
        return picture.pixels.data();
    });
    return picture;
}

void Picture::ReadPng(std::string_view bytes, const std::function<void*(int, int)>& room) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) {
        image.format = PNG_FORMAT_RGBA;
        if (IsPossible(image.width, image.height, bytes.size())) {
            void* pixels = room(static_cast<int>(image.width), static_cast<int>(image.height));
            const int fromBottom = -static_cast<int>(PNG_IMAGE_ROW_STRIDE(image));
            if (png_image_finish_read(&image, nullptr, pixels, fromBottom, nullptr)) return;
        }
    }
    png_image_free(&image);
    throw FormatError(std::string("Not a good PNG picture: ") + (*image.message ? image.message : "too large"));
}

std::string Picture::ToPng(bool quickly) const {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.format = PNG_FORMAT_RGBA;
    image.flags = quickly ? PNG_IMAGE_FLAG_FAST : 0;
    image.width = static_cast<png_uint_32>(width);
    image.height = static_cast<png_uint_32>(height);
    const int fromBottom = -static_cast<int>(PNG_IMAGE_ROW_STRIDE(image));
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(size, '\0');
    if (Empty() || !png_image_write_to_memory(&image, bytes.data(), &size, 0, pixels.data(), fromBottom, nullptr)) {
        PlatformLog::Error(std::string("A picture can't be saved as PNG: ") + image.message);
        return {};
    }
    bytes.resize(size);
    return bytes;
}
