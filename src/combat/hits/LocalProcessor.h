#pragma once
#include "engine/Pending.h"

struct CheckHitData;

/// Deals the own character's damage without a server, as in the prologue.
namespace LocalProcessor {

inline void Execute(CheckHitData& data) { PENDING("damage without a server"); }

} // namespace LocalProcessor
