#pragma once
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

/// Whether the player has pulled the list beyond its last row, which is how they ask for more.
inline bool IsPulledPastEnd(const Kit2dUIScrollableArea& list) {
    return list.contentContainer->LocalPosition().y > list.ContentLength() - list.VisibleAreaLength();
}

/// Calls `more` whenever the player releases a list that was pulled beyond its end.
template <class F>
void OnPulledPastEnd(Ref<Kit2dUIScrollableArea> list, Life owner, F more) {
    list->OnScrollRelease.Add(owner, [list, more] {
        if (IsPulledPastEnd(*list)) more();
    });
}
