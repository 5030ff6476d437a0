#pragma once

enum class MapInfoType : int;
struct GameScene;

/// Functions that tell where the hero is.
namespace CommonUtil {

bool IsField(); // true except in dungeons, the arena, weddings and fields with a time limit
bool CheckIsSameGameScene(MapInfoType kind); // whether maps of this kind are played in the current scene
/// Whether a portal to this kind of map is the exit of a house.
bool CheckExitPortalGameScene(const GameScene* scene, MapInfoType exitKind);

} // namespace CommonUtil
