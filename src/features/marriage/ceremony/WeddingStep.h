#pragma once
#include "ground/core/NamedEnum.h"

#include <cstdint>

/// The progress of the ceremony. The server controls it, and sends each new step to all players in the hall.
NAMED_ENUM(WeddingStep, uint8_t,
           WaitWeddingStart = 1, // the couple invites guests and gets ready
           NotifyStart = 2, MoveToPos = 3, WeddingProcedure1 = 4, WeddingProcedure2 = 5,
           WeddingProcedure3 = 6, // 4 to 6: the bow, a speech, the rings
           Objection = 7, SpawnMonster = 8, BattleFinished = 9, DoKiss = 10, ReadyBouquet = 11, TossBouquet = 12,
           ThankYou = 13, FinishWedding = 14)

/// The player's role in the hall.
enum class RoleType : int { Groom = 0, Bride = 1, Attendant = 2 };
