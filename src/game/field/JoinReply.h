#pragma once
#include <memory>

class GSObject;
class MultiGameManager;
class UserCharacterData;
struct DCharSimpleInfo;

/// The server's largest message: the chosen character, whole.
namespace JoinReply {

/// Loads the field and hands each feature its share. A share that can't be read is logged and passed over. False, with
/// nothing changed, if the character itself can't be.
bool Apply(MultiGameManager& hub, const std::shared_ptr<GSObject>& reply, const DCharSimpleInfo& chosen);

// The shares that come with a rejoin too.
void CatchUp(MultiGameManager& hub, const std::shared_ptr<GSObject>& reply, UserCharacterData& character);
void Items(UserCharacterData& character, const GSObject& reply);
void PinnedNotice(const std::shared_ptr<GSObject>& reply);
void RandomLook(MultiGameManager& hub, const GSObject& reply); // a hair or face that the player hasn't decided on

} // namespace JoinReply
