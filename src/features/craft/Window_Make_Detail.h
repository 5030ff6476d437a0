#pragma once
#include "engine/Pending.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"

struct ItemGameData;

/// Shows how an item is made.
struct Window_Make_Detail {
    /// Absent if no recipe makes it.
    static Ref<OrvaneUIPopup> Open(const ItemGameData* item) {
        return PENDING("the details of recipes", Ref<OrvaneUIPopup>());
    }
};
