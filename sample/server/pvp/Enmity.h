#pragma once
#include "sample/server/field/Room.h"

/// Whether one player may strike another, and by which fight's rules. Whatever a client says, only this counts.
enum class Enmity { None, Duel, Match };
Enmity EnmityOf(User& user, User& other);
/// The other one has lost all his life, or the duel.
void Beaten(User& winner, User& loser);
