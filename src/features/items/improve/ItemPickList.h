#pragma once
#include "engine/Ref.h"
#include "ground/data/texts/ThingTexts.h"

#include <functional>
#include <memory>

class SlotListUI;
class UserItemData;

inline constexpr int LeastItemSlots = 20; // shorter lists are filled up with empty slots

/// Fills a list with all items that fit, padded to whole rows. Marks the item that the player taps, and passes it to
/// `onPick`.
void ShowItemsToPick(SlotListUI& list, const std::function<bool(const UserItemData&)>& fits,
                     std::function<void(std::shared_ptr<UserItemData>)> onPick, int tabText = ThingTexts::Equipment);
