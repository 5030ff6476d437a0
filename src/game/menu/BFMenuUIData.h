#pragma once
#include "engine/DataAsset.h"
#include "game/menu/BFMenuUI.h"
#include "ground/core/config/CustomConfig.h"

/// Which entries the field's menu has, and in what order.
class BFMenuUIData : public DataAsset {
public:
    struct MenuItemInfo {
        MenuItemType menuItemType{};
        int containerID = 0; // for the type Container: an index of `containers`
        void NameFields(Fields& f);
    };
    struct MenuItemContainer {
        std::string spriteName;
        int labelTextID = 0;
        std::vector<MenuItemType> items;
        bool Holds(MenuItemType type) const;
        void NameFields(Fields& f);
    };

    std::vector<MenuItemInfo> upperItems, lowerItems;
    std::vector<MenuItemContainer> containers;
    bool useFlexibleInterval = false;                 // the rows are spread over the screen
    float containerOffset = 0, containerInterval = 0; // from a container to its panel; between the entries there
    std::vector<MenuItemType> shortCutMenus;          // beside the menu's button

    /// Null for a slot that is no container, or names none that exists.
    const MenuItemContainer* ContainerOf(const MenuItemInfo& slot) const;
    void NameFields(Fields& f) override;
};

CONFIG_SETTING(BFMenuUIData, BFMenuUIData);
