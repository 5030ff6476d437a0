#pragma once
#include "features/items/bag/ItemServices.h"

namespace CostumeDyeingService {

/// Dyes a costume that the bag holds. A look of the costume book is dyed by its own service.
bool RequestToDyeItem(RequestGuard& guard, std::shared_ptr<UserItemData> dyeItem,
                      std::shared_ptr<UserItemData> itemToDye, Answered answered = {});

} // namespace CostumeDyeingService
