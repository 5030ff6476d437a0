#pragma once
#include "engine/Ref.h"

#include <functional>
#include <memory>

class SlotListUI;
class UserItemData;

/// Fills a list with the character's items that fit, in whole rows, and hands on the one that is touched.
void ShowItemsToPick(SlotListUI& list, const std::function<bool(const UserItemData&)>& fits,
                     std::function<void(std::shared_ptr<UserItemData>)> onPick);
