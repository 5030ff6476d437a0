#pragma once

enum class MapInfoType : int;
struct GameScene;

/// Where the hero is.
namespace CommonUtil {

bool IsField();                              // not in a dungeon, the arena, a wedding or a field with a time limit
bool CheckIsSameGameScene(MapInfoType kind); // whether maps of that kind play in the current scene
/// Whether a portal to that kind of map is the way out of a house.
bool CheckExitPortalGameScene(const GameScene* scene, MapInfoType exitKind);

} // namespace CommonUtil
