#pragma once
#include "engine/Ref.h"
#include "ground/data/texts/ThingTexts.h"

#include <functional>
#include <memory>

class SlotListUI;
class UserItemData;

inline constexpr int LeastItemSlots = 20; // empty ones fill up a shorter list

/// Fills a list with the character's items that fit, in whole rows; marks the one that is touched, and hands it on.
void ShowItemsToPick(SlotListUI& list, const std::function<bool(const UserItemData&)>& fits,
                     std::function<void(std::shared_ptr<UserItemData>)> onPick, int tabText = ThingTexts::Equipment);
