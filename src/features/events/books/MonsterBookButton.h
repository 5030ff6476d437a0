#pragma once
#include "game/hud/placement/BFUIPlacement.h"

/// A HUD button for the monster book, only in the Japanese edition.
class MonsterBookButton : public InSlot<&BFUIPlacement::PlacementReference::monsterBookUI> {
public:
    void NameFields(Fields& f) override;

private:
    void Open();
};
