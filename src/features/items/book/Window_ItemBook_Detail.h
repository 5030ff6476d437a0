#pragma once
#include "engine/Pending.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/UIControlType.h"

struct ItemGameData;

/// Asks for an item's page of the item book.
class Window_ItemBook_Detail : public CreateData {
public:
    Window_ItemBook_Detail(const ItemGameData* item, bool forced) : CreateData(UIControlType::WINDOW_ITEMBOOK_DETAIL) {
        PENDING("the item book");
    }
};
