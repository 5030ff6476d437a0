#pragma once
#include "engine/DataAsset.h"
#include "game/menu/BFMenuUI.h"
#include "ground/core/config/CustomConfig.h"

/// The entries of the field's menu and their order.
class BFMenuUIData : public DataAsset {
public:
    struct MenuItemInfo {
        MenuItemType menuItemType{};
        int containerID = 0; // for type Container: index in `containers`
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
    bool useFlexibleInterval = false; // spreads the rows over the screen's width
    // distances from a container to its panel, and between the panel's entries
    float containerOffset = 0, containerInterval = 0;
    std::vector<MenuItemType> shortCutMenus; // shown next to the menu button

    /// Returns null if the slot isn't a container, or if its containerID doesn't exist.
    const MenuItemContainer* ContainerOf(const MenuItemInfo& slot) const;
    void NameFields(Fields& f) override;
};

CONFIG_SETTING(BFMenuUIData, BFMenuUIData);
