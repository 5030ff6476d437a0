#pragma once
#include <functional>
#include <memory>

class UserItemData;

/// What members do for their guild's crop, one thing at a time. Bag and crop change with the answer, whether or not a
/// window waits; `then` runs on success. If somebody else has changed the crop meanwhile, it is asked for anew.
namespace CropCommands {

using Item = std::shared_ptr<UserItemData>;
using Work = std::function<void()>;

void Plant(const Item& seed);
void Feed(const Item& fruit, int count, Work then);
void SpeedUp(const Item& accelerant, Work then);
void GiveUp();
void DeclareHarvest();

} // namespace CropCommands
