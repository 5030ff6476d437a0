#pragma once
#include <memory>
#include <string>

class Texture;

/// Downloaded event pictures, kept on the device.
namespace EventImageCache {

/// Null if there is none, or none that can be read. `kind` is the name of an event type.
std::shared_ptr<Texture> LoadImage(const std::string& kind, int version, const std::string& key);
void SaveImage(const std::string& kind, int version, const std::string& key, const Texture& texture);

} // namespace EventImageCache
