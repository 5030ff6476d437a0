#pragma once
#include <string>

enum class eNPCEventType : int;

/// The priority, icons and texts of an NPC's function.
struct NpcKind {
    eNPCEventType type;
    int priority;
    const char *plateIcon, *listIcon;
    int nameId, descriptionId; // text ids; 0: none

    /// For an unknown type, returns the row of NONE.
    static const NpcKind& Of(eNPCEventType type);
};

namespace CommonUtil {

/// An NPC is shown with the icon of its function with the highest priority.
int GetNpcEventPriority(eNPCEventType type);
std::string GetNpcTypeIcon(eNPCEventType type); // shown on the name plate

} // namespace CommonUtil
