#pragma once
#include "sample/server/field/Room.h"

/// Whether one player can attack another, and under which rules. The server decides this alone, whatever clients claim.
enum class Enmity { None, Duel, Match };
Enmity EnmityOf(User& user, User& other);
/// Call when the loser is dead, or has lost the duel.
void Beaten(User& winner, User& loser);
