#pragma once
#include <string>

struct DungeonData;
enum class UIPriorType : int;

/// What the field asks of dungeons.
namespace DungeonCommands {

/// What the way out does, in any dungeon and in the wedding hall: the bar's, the HUD's and the back key's. The scene
/// leaves once the player has agreed.
void AskToLeave(UIPriorType priorType);

// Party dungeons (party).

/// How a party dungeon is entered: with a new room, or into one that has a free place.
enum class eMultiDungeonEnterType : int { ENTER = 0, AUTO_ENTER = 1, FRIEND_INVITE = 2 };
void Request_EnterMultiDungeon(eMultiDungeonEnterType type, const DungeonData& dungeon);
void ExitMultiDungeon();                                  // to the field
void RequestDungeonPromotion(const DungeonData* dungeon); // tells of the own room in the chat
// New entries for diamonds; DungeonTerms::OfferReset asks first.
void ResetDungeonTicket();
void ResetEventDungeonTicket();
/// Joins a room that was promoted in the chat, on another server if need be.
void SendAcceptDungeonPromotion(int dungeonKey, int dungeonId, bool needServerChange, const std::string& accountKey,
                                int channel);

} // namespace DungeonCommands
