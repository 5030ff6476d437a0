/*
 * Chooses the decoder by the first three bytes: FF D8 FF means JPEG, and anything else goes to the
 * PNG reader, which has to reject other formats.
 */
#include "engine/draw/WebPicture.h"

#include "engine/draw/Jpeg.h"
#include "engine/draw/Texture.h"

std::shared_ptr<Texture> TextureFromWeb(std::string_view file) {
    constexpr std::string_view startOfJpeg = "\xFF\xD8\xFF";
    return file.starts_with(startOfJpeg) ? std::make_shared<Texture>(Jpeg::Decode(file)) : Texture::FromPng(file);
}
