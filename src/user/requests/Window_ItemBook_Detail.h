#pragma once
#include "ground/ui/framework/manager/UICreateData.h"
#include "ground/ui/framework/manager/UIScreen.h"

struct ItemGameData;

/// Asks for an item's page of the item book.
struct Window_ItemBook_Detail : ScreenRequest {
    Window_ItemBook_Detail(const ItemGameData* item, bool forceShowing)
        : ScreenRequest(UIScreen::WINDOW_ITEMBOOK_DETAIL), m_Data(item), ForceShowing(forceShowing) {}
    const ItemGameData* m_Data;
    bool ForceShowing; // grades that the book hides, too
};
