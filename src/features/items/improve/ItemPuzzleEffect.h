#pragma once
#include "engine/Pending.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

class UserItemData;

/// Shows a puzzle piece going into an item.
class ItemPuzzleEffect : public OrvaneUIControl {
public:
    using OrvaneUIControl::Init;
    void Init(std::shared_ptr<UserItemData> targetItem, std::shared_ptr<UserItemData> puzzle,
              std::function<void()> afterWork) {
        PENDING("the show of a puzzle piece");
    }
};
