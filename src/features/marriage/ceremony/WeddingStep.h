#pragma once
#include "ground/core/NamedEnum.h"

#include <cstdint>

/// How far the ceremony has come. The server leads it, and tells each new step to all in the hall.
NAMED_ENUM(WeddingStep, uint8_t,
           WaitWeddingStart = 1, // the couple invite guests and get ready
           NotifyStart = 2, MoveToPos = 3, WeddingProcedure1 = 4, WeddingProcedure2 = 5,
           WeddingProcedure3 = 6, // the bow, a speech, the rings
           Objection = 7, SpawnMonster = 8, BattleFinished = 9, DoKiss = 10, ReadyBouquet = 11, TossBouquet = 12,
           ThankYou = 13, FinishWedding = 14)

/// Who the player is in the hall.
enum class RoleType : int { Groom = 0, Bride = 1, Attendant = 2 };
