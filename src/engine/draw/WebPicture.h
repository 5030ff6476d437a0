#pragma once
#include <memory>
#include <string_view>

class Texture;

/// What the web sends: a PNG or a JPEG file. Throws a FormatError if it is neither.
std::shared_ptr<Texture> TextureFromWeb(std::string_view file);
