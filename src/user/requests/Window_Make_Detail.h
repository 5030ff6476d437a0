#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

class OrvaneUIPopup;
struct ItemGameData;

/// Opens the recipe for an item.
struct Window_Make_Detail : ScreenRequest {
    explicit Window_Make_Detail(const ItemGameData* item);
    const ItemGameData* m_Data;

    /// Returns null if no recipe makes the item.
    static Ref<OrvaneUIPopup> Open(const ItemGameData* item);
};
