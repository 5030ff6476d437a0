#include "game/menu/BFMenuUIButton.h"

#include "engine/Template.h"
#include "game/menu/BFMenuButton.h"
#include "game/menu/BFMenuUIData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

#include <set>

COMPONENT(BFMenuUIButton);

static Badges AllBadges(const BFMenuUIData& menu) {
    std::set<E_SHORTCUT_ORDER_TYPE> all;
    const auto add = [&](MenuItemType type) {
        const Badges& badges = MenuEntry::Of(type).badges;
        all.insert(badges.begin(), badges.end());
    };
    for (const auto* row : {&menu.upperItems, &menu.lowerItems})
        for (const auto& slot : *row) {
            if (const auto* container = menu.ContainerOf(slot)) std::ranges::for_each(container->items, add);
            else add(slot.menuItemType);
        }
    return {all.begin(), all.end()};
}

static void DressAsShortcut(BFMenuButton& button, MenuItemType type) {
    using enum MenuItemType;
    const MenuEntry& entry = MenuEntry::Of(type);
    button.Dress(entry.icon, entry.caption, entry.shortcutBadges);
    MenuEntry::KeepTinted(*button.sprite, type);
    if (type == ItemInven || type == PetInven || type == ShopMenu) button.MarkForTutorial(*entry.tag);
}

void BFMenuUIButton::Init() {
    const auto menu = CustomConfig::BFMenuUIData();
    for (const MenuItemType type : menu->shortCutMenus) {
        const auto shortcut = Instantiate(shortCutButtonTemplate, shortCutButtonTemplate->Object().Parent());
        shortcut->Object().name = EnumName(type);
        shortcut->Object().SetActive(true);
        shortcut->uiItem->OnClick.Add(this, [type] { BFMenuUI::OpenUI(type); });
        DressAsShortcut(*shortcut, type);
    }
    inducingObject->SetInducingTypes(AllBadges(*menu));
    uiItem->OnClick.Add(this, [] { OrvaneUIManager::OpenUIControl(UIControlType::BFMenuUI); });
}

void BFMenuUIButton::NameFields(Fields& f) {
    f("uiItem", uiItem);
    f("inducingObject", inducingObject);
    f("shortCutButtonTemplate", shortCutButtonTemplate);
}
