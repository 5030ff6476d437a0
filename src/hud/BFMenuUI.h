#pragma once
#include "engine/Component.h"

/// The field's menu.
class BFMenuUI : public Component {
public:
    enum class MenuItemType : int { DungeonMenu = 46 };
};
