#pragma once
#include <functional>
#include <memory>

class UserItemData;

/// What members can do for their guild's crop, one request at a time. The reply updates the bag and the crop, even if
/// the window has closed; `then` is called if successful. If another member has changed the crop in the meantime, the
/// crop's data is requested again.
namespace CropCommands {

using Item = std::shared_ptr<UserItemData>;
using Work = std::function<void()>;

void Plant(const Item& seed);
void Feed(const Item& fruit, int count, Work then);
void SpeedUp(const Item& accelerant, Work then);
void GiveUp();
void DeclareHarvest();

} // namespace CropCommands
