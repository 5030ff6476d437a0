#include "features/events/EventImageCache.h"

#include "engine/Format.h"
#include "engine/Text.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/draw/Texture.h"

#include <filesystem>

static std::filesystem::path PathOf(const std::string& kind, int version, const std::string& key) {
    const std::string name = Text::Replace(Text::Replace(Text::Replace(key, "/", "__"), ":", "^^"), "?", "@@");
    return Format("{0}/event_img/{1}/{2}/{3}", AppFolders::Persistent(), kind, version, name);
}

std::shared_ptr<Texture> EventImageCache::LoadImage(const std::string& kind, int version, const std::string& key) try {
    return Texture::FromPng(ReadFile(PathOf(kind, version, key)));
} catch (const FormatError&) {
    return nullptr;
}

void EventImageCache::SaveImage(const std::string& kind, int version, const std::string& key, const Texture& texture) {
    const auto path = PathOf(kind, version, key);
    std::error_code ignored; // WriteFile tells
    std::filesystem::create_directories(path.parent_path(), ignored);
    WriteFile(path, texture.Pixels().ToPng());
}
