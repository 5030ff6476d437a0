#include "game/menu/BFMenuUIData.h"

#include "engine/Pixels.h"
#include "ground/data/bundles/BundledConfig.h"

const BFMenuUIData::MenuItemContainer* BFMenuUIData::ContainerOf(const MenuItemInfo& slot) const {
    const auto index = static_cast<size_t>(slot.containerID);
    return slot.menuItemType == MenuItemType::Container && index < containers.size() ? &containers[index] : nullptr;
}

bool BFMenuUIData::MenuItemContainer::Holds(MenuItemType type) const { return std::ranges::count(items, type) > 0; }

void BFMenuUIData::MenuItemInfo::NameFields(Fields& f) {
    f("menuItemType", menuItemType);
    f("containerID", containerID);
}

void BFMenuUIData::MenuItemContainer::NameFields(Fields& f) {
    f("spriteName", spriteName);
    f("labelTextID", labelTextID);
    f("items", items);
}

void BFMenuUIData::NameFields(Fields& f) {
    f("upperItems", upperItems);
    f("lowerItems", lowerItems);
    f("containers", containers);
    f("useFlexibleInterval", useFlexibleInterval);
    InPixels(f, "containerOffset", containerOffset);
    InPixels(f, "containerInterval", containerInterval);
    f("shortCutMenus", shortCutMenus);
}

// One version of this data is built into the app; the downloaded bundles may have a newer one.
static const bool loadsPackedMenu = CustomConfig::OnLoadDefault.Add(
    [] { CustomConfig::SetBFMenuUIData(CustomConfig::LoadFromResources<BFMenuUIData>("BFMenuUIData")); });
static const bool loadsNewerMenu = CustomConfig::OnLoadBundled.Add([] {
    const auto menu = CustomConfig::LoadFromBundles<BFMenuUIData>("BFMenuUIData");
    if (menu) CustomConfig::SetBFMenuUIData(menu);
});
