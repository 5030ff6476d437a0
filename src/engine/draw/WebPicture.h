#pragma once
#include <memory>
#include <string_view>

class Texture;

/// Creates a texture from a downloaded PNG or JPEG file. Throws a FormatError if it is neither.
std::shared_ptr<Texture> TextureFromWeb(std::string_view file);
