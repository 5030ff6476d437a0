#pragma once
#include "ground/core/Occasion.h"

#include <memory>

class GSObject;
class MultiGameManager;
class UserCharacterData;
struct DCharSimpleInfo;

/// What a feature does when the character is told of whole: at each join, or only at the first, from the lobby.
inline constinit Occasion<> OnJoin, OnFirstJoin;

/// The server's largest message: the playing character, whole. It loads the field and hands each feature its share. One
/// that can't be read is logged and passed over.
namespace JoinReply {

/// From the lobby. False, with nothing changed, if the character itself can't be read.
bool Enter(MultiGameManager& hub, const std::shared_ptr<GSObject>& reply, const DCharSimpleInfo& chosen);
/// After a lost connection, or on another server: all the same, but for what only the first join may do.
void Return(MultiGameManager& hub, const std::shared_ptr<GSObject>& reply, UserCharacterData& character);

} // namespace JoinReply
