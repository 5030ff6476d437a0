#pragma once
#include "ground/core/GlobalEvent.h"

#include <memory>

class GSObject;
class MultiGameManager;
class UserCharacterData;
struct DCharSimpleInfo;

/// Events for features, raised when the hero's data has been loaded: OnJoin at every join, OnFirstJoin only when the
/// player comes from the lobby.
inline constinit GlobalEvent<> OnJoin, OnFirstJoin;

/// Reads the reply to a join, the server's largest message, with all data of the hero. Loads the field, and passes the
/// data to each feature. If a feature's part can't be read, that part is skipped and the error logged.
namespace JoinReply {

/// For a join from the lobby. If the hero's own data can't be read, changes nothing and returns false.
bool Enter(MultiGameManager& hub, const std::shared_ptr<GSObject>& reply, const DCharSimpleInfo& chosen);
/// For a join after a reconnect or on another server: like Enter, but without the steps that are only for the first
/// join.
void Return(MultiGameManager& hub, const std::shared_ptr<GSObject>& reply, UserCharacterData& character);

} // namespace JoinReply
