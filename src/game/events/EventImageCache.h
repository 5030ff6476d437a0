#pragma once
#include "game/events/E_GAME_EVENT_TYPE.h"

#include <memory>
#include <string>

class Texture;

/// Downloaded event pictures, kept on the device: by kind of event, version of the list, and any key.
namespace EventImageCache {

std::string GetLocalImagePath(E_GAME_EVENT_TYPE kind, int version, const std::string& key); // with the key as it is
/// Without the signs that a file's name can't have. Doing it twice changes nothing.
std::string EncodeURLFileSafe(const std::string& url);

bool IsExist(E_GAME_EVENT_TYPE kind, int version, const std::string& key);
/// Null if there is none, or none that can be read.
std::shared_ptr<Texture> LoadImage(E_GAME_EVENT_TYPE kind, int version, const std::string& key);
void SaveImage(E_GAME_EVENT_TYPE kind, int version, const std::string& key, const Texture& texture);
/// Forgets this kind's pictures of all other versions than the one that is held now.
void DeleteImageFolder(E_GAME_EVENT_TYPE kind);

} // namespace EventImageCache
