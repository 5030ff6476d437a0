#pragma once
#include <string>

enum class eNPCEventType : int;

/// How a function of an NPC ranks and is shown.
struct NpcKind {
    eNPCEventType type;
    int priority;
    const char *plateIcon, *listIcon;
    int nameId, descriptionId; // texts; 0 is none

    /// That of NONE for an unknown type.
    static const NpcKind& Of(eNPCEventType type);
};

namespace CommonUtil {

/// Of an NPC's functions, the one with the highest number stands for it.
int GetNpcEventPriority(eNPCEventType type);
std::string GetNpcTypeIcon(eNPCEventType type); // on its name plate

} // namespace CommonUtil
