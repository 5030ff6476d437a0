#pragma once
#include "game/events/E_GAME_EVENT_TYPE.h"

#include <memory>
#include <string>

class Texture;

/// Caches downloaded event pictures on the device, by kind of event, version of the event list, and a key.
namespace EventImageCache {

// uses `key` unchanged: apply EncodeURLFileSafe first
std::string GetLocalImagePath(E_GAME_EVENT_TYPE kind, int version, const std::string& key);
/// Replaces characters that aren't allowed in file names. Can be applied repeatedly.
std::string EncodeURLFileSafe(const std::string& url);

bool IsExist(E_GAME_EVENT_TYPE kind, int version, const std::string& key);
/// Returns null if the picture doesn't exist or can't be read.
std::shared_ptr<Texture> LoadImage(E_GAME_EVENT_TYPE kind, int version, const std::string& key);
void SaveImage(E_GAME_EVENT_TYPE kind, int version, const std::string& key, const Texture& texture);
/// Deletes this kind's pictures, except those for the current version of the list.
void DeleteImageFolder(E_GAME_EVENT_TYPE kind);

} // namespace EventImageCache
