#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

struct ItemGameData;

/// Opens an item's page in the item book.
struct Window_ItemBook_Detail : ScreenRequest {
    Window_ItemBook_Detail(const ItemGameData* item, bool forceShowing)
        : ScreenRequest(UIScreen::WINDOW_ITEMBOOK_DETAIL), m_Data(item), ForceShowing(forceShowing) {}
    const ItemGameData* m_Data;
    bool ForceShowing; // also for grades that the book hides
};
