#pragma once
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

/// A finger has pulled the list up beyond its last row, as one does to see more.
inline bool IsPulledPastEnd(const Kit2dUIScrollableArea& list) {
    return list.contentContainer->LocalPosition().y > list.ContentLength() - list.VisibleAreaLength();
}

/// Runs `more` each time that such a finger lets go.
template <class F>
void OnPulledPastEnd(Ref<Kit2dUIScrollableArea> list, Life owner, F more) {
    list->OnScrollRelease.Add(owner, [list, more] {
        if (IsPulledPastEnd(*list)) more();
    });
}
