#include "game/events/EventImageCache.h"

#include "engine/Format.h"
#include "engine/Text.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/draw/Texture.h"
#include "game/events/EventManager.h"

#include <filesystem>

static std::string FolderOf(E_GAME_EVENT_TYPE kind) {
    return Format("{0}/event_img/{1}", AppFolders::Persistent(), EnumName(kind));
}

std::string EventImageCache::GetLocalImagePath(E_GAME_EVENT_TYPE kind, int version, const std::string& key) {
    return Format("{0}/{1}/{2}", FolderOf(kind), version, key);
}

std::string EventImageCache::EncodeURLFileSafe(const std::string& url) {
    return Text::Replace(Text::Replace(Text::Replace(url, "/", "__"), ":", "^^"), "?", "@@");
}

static std::filesystem::path PathOf(E_GAME_EVENT_TYPE kind, int version, const std::string& key) {
    return EventImageCache::GetLocalImagePath(kind, version, EventImageCache::EncodeURLFileSafe(key));
}

bool EventImageCache::IsExist(E_GAME_EVENT_TYPE kind, int version, const std::string& key) {
    std::error_code ignored;
    return std::filesystem::is_regular_file(PathOf(kind, version, key), ignored);
}

std::shared_ptr<Texture> EventImageCache::LoadImage(E_GAME_EVENT_TYPE kind, int version, const std::string& key) try {
    return Texture::FromPng(ReadFile(PathOf(kind, version, key)));
} catch (const FormatError&) {
    return nullptr;
}

void EventImageCache::SaveImage(E_GAME_EVENT_TYPE kind, int version, const std::string& key, const Texture& texture) {
    const auto path = PathOf(kind, version, key);
    std::error_code ignored; // WriteFile reports errors
    std::filesystem::create_directories(path.parent_path(), ignored);
    WriteFile(path, texture.Pixels().ToPng());
}

void EventImageCache::DeleteImageFolder(E_GAME_EVENT_TYPE kind) {
    const std::string held = std::to_string(EventManager::Instance()->curEventVer);
    std::error_code none; // ignored: the folder may not exist
    std::vector<std::filesystem::path> old;
    for (const auto& entry : std::filesystem::directory_iterator(FolderOf(kind), none))
        if (entry.is_directory() && entry.path().filename() != held) old.push_back(entry.path());
    for (const auto& folder : old) std::filesystem::remove_all(folder, none);
}
