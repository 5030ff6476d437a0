#include "engine/draw/Jpeg.h"

#include "engine/Errors.h"

#include <csetjmp>
#include <cstdio>
#include <memory>

#include <jpeglib.h>

namespace {

/// The library calls this on a fatal error, and it must not return.
struct ErrorExit {
    jpeg_error_mgr manager;
    jmp_buf back;
    static void Leave(j_common_ptr info) { longjmp(reinterpret_cast<ErrorExit*>(info->err)->back, 1); }
    static void Quiet(j_common_ptr) {}
    jpeg_error_mgr* Set() {
        jpeg_std_error(&manager);
        manager.error_exit = Leave;
        manager.output_message = Quiet;
        return &manager;
    }
};

} // namespace

std::string Jpeg::Encode(const Picture& picture) {
    jpeg_compress_struct info{};
    ErrorExit error;
    info.err = error.Set();
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    std::vector<unsigned char> row(static_cast<size_t>(picture.width) * 3);
    if (!setjmp(error.back)) {
        jpeg_create_compress(&info);
        jpeg_mem_dest(&info, &bytes, &size);
        info.image_width = static_cast<JDIMENSION>(picture.width);
        info.image_height = static_cast<JDIMENSION>(picture.height);
        info.input_components = 3;
        info.in_color_space = JCS_RGB;
        jpeg_set_defaults(&info);
        jpeg_set_quality(&info, 75, TRUE);
        jpeg_start_compress(&info, TRUE);
        while (info.next_scanline < info.image_height) {
            // JPEG files start with the top row, a Picture with the bottom one
            const int y = picture.height - 1 - static_cast<int>(info.next_scanline);
            for (int x = 0; x < picture.width; x++) {
                const Color32& from = picture.At(x, y);
                unsigned char* to = &row[static_cast<size_t>(x) * 3];
                to[0] = from.r;
                to[1] = from.g;
                to[2] = from.b;
            }
            JSAMPROW line = row.data();
            jpeg_write_scanlines(&info, &line, 1);
        }
        jpeg_finish_compress(&info);
    }
    const std::string result(reinterpret_cast<char*>(bytes), size);
    jpeg_destroy_compress(&info);
    std::free(bytes);
    return result;
}

Picture Jpeg::Decode(std::string_view bytes) {
    jpeg_decompress_struct info{};
    ErrorExit error;
    info.err = error.Set();
    Picture picture;
    std::vector<unsigned char> row;
    if (setjmp(error.back)) {
        jpeg_destroy_decompress(&info);
        throw FormatError("Not a good JPEG picture");
    }
    jpeg_create_decompress(&info);
    jpeg_mem_src(&info, reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size());
    jpeg_read_header(&info, TRUE);
    if (!Picture::IsPossible(info.image_width, info.image_height, bytes.size())) longjmp(error.back, 1);
    info.out_color_space = JCS_RGB;
    jpeg_start_decompress(&info);
    picture = Picture(static_cast<int>(info.output_width), static_cast<int>(info.output_height));
    row.resize(info.output_width * 3);
    while (info.output_scanline < info.output_height) {
        const int y = picture.height - 1 - static_cast<int>(info.output_scanline);
        JSAMPROW line = row.data();
        jpeg_read_scanlines(&info, &line, 1);
        for (int x = 0; x < picture.width; x++) {
            const unsigned char* from = &row[static_cast<size_t>(x) * 3];
            picture.At(x, y) = {from[0], from[1], from[2], 255};
        }
    }
    jpeg_finish_decompress(&info);
    jpeg_destroy_decompress(&info);
    return picture;
}

Picture Jpeg::Shrink(const Picture& picture, int side) {
    Picture small(picture.width / side, picture.height / side);
    for (int y = 0; y < small.height; y++)
        for (int x = 0; x < small.width; x++) {
            int r = 0, g = 0, b = 0, a = 0;
            for (int i = 0; i < side * side; i++) {
                const Color32& from = picture.At(x * side + i % side, y * side + i / side);
                r += from.r;
                g += from.g;
                b += from.b;
                a += from.a;
            }
            const auto mean = [area = side * side](int sum) { return static_cast<uint8_t>(sum / area); };
            small.At(x, y) = {mean(r), mean(g), mean(b), mean(a)};
        }
    return small;
}
