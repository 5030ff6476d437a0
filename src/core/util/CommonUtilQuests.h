#pragma once
#include <cstdint>
#include <string>

enum class eNPCEventType : int;

/// Quests and NPCs as they are shown.
namespace CommonUtil {

/// Of an NPC's functions, the one with the highest number stands for it.
int GetNpcEventPriority(eNPCEventType type);

} // namespace CommonUtil
