#pragma once
#include "features/items/bag/ItemServices.h"

namespace CostumeDyeingService {

/// Dyes a costume in the bag. For looks in the costume book, use CostumeBookService.
bool RequestToDyeItem(RequestGuard& guard, std::shared_ptr<UserItemData> dyeItem,
                      std::shared_ptr<UserItemData> itemToDye, Answered answered = {});

} // namespace CostumeDyeingService
