#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

class OrvaneUIPopup;
struct ItemGameData;

/// Shows how an item is made.
struct Window_Make_Detail : ScreenRequest {
    explicit Window_Make_Detail(const ItemGameData* item);
    const ItemGameData* m_Data;

    /// Absent if no recipe makes it.
    static Ref<OrvaneUIPopup> Open(const ItemGameData* item);
};
