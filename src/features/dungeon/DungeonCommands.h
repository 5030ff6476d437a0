#pragma once
#include <string>

struct DungeonData;
enum class UIPriorType : int;

/// Dungeon operations for code in the field.
namespace DungeonCommands {

/// The leave action of the dungeon bar, the HUD and the back key, in any dungeon and in the wedding hall. Asks the
/// player to confirm first.
void AskToLeave(UIPriorType priorType);

// Party dungeons (party/).

/// ENTER creates a new room for a party dungeon; AUTO_ENTER joins an existing room with a free place.
enum class eMultiDungeonEnterType : int { ENTER = 0, AUTO_ENTER = 1, FRIEND_INVITE = 2 };
void Request_EnterMultiDungeon(eMultiDungeonEnterType type, const DungeonData& dungeon);
void ExitMultiDungeon();                                  // leaves to the field
void RequestDungeonPromotion(const DungeonData* dungeon); // advertises the player's room in the chat
// These buy new entries for diamonds. DungeonTerms::OfferReset asks the player first.
void ResetDungeonTicket();
void ResetEventDungeonTicket();
/// Joins a room that was advertised in the chat. Changes the server first if necessary.
void SendAcceptDungeonPromotion(int dungeonKey, int dungeonId, bool needServerChange, const std::string& accountKey,
                                int channel);

} // namespace DungeonCommands
