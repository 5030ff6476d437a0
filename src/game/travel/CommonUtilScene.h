#pragma once
#include <functional>
#include <memory>
#include <string>

class GSObject;
class UserCharacterData;
enum class MapInfoType : int;
struct GameScene;

/// Helpers for scenes and the field.
namespace CommonUtil {

/// Opens what leads into a map of that kind; `uid` owns the house.
void OpenSceneEnterUI(MapInfoType kind, int uid);
/// Whether a portal to that kind of map is the way out of a house.
bool CheckExitPortalGameScene(const GameScene* scene, MapInfoType exitKind);
bool CheckIsSameGameScene(MapInfoType kind); // whether maps of that kind play in the current scene
bool IsField();                              // not in a dungeon, the arena, a wedding or a field with a time limit

// What the replies of all kinds of room have in common.

/// Takes the room's ids, age and seed, and ends the request for it.
void ProcessChannelInfo(const std::shared_ptr<GSObject>& reply);
using OnCharacter = std::function<void(const std::shared_ptr<GSObject>&, const std::shared_ptr<UserCharacterData>&)>;
void ProcessAllCharacterInfo(const std::shared_ptr<GSObject>& reply, float extraDelay = 0,
                             const OnCharacter& onEach = {});
/// Prepares the way back from a dungeon or a wedding.
void ProcessExitToField(const std::shared_ptr<GSObject>& reply);

/// Asks the server to let the hero go, then shows the lobby; `always` also if it refuses.
void GoToCharacterList(bool always = false);


} // namespace CommonUtil
