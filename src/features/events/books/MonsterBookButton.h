#pragma once
#include "game/hud/placement/BFUIPlacement.h"

/// In Japan: the field's own way to the monster book.
class MonsterBookButton : public InSlot<&BFUIPlacement::PlacementReference::monsterBookUI> {
public:
    void NameFields(Fields& f) override;

private:
    void Open();
};
