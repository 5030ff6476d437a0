#include "game/menu/BFMenuUI.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/requests/Window_Pet_Inventory.h"

/// Suggests four ways to become stronger. Shown after the hero was revived.
class WalkthroughTipUI : public OrvaneUIPopup {
public:
    void NameFields(Fields& f) override {
        OrvaneUIPopup::NameFields(f);
        f.Action("GoToEnhanceWeapon", &WalkthroughTipUI::GoToEnhanceWeapon);
        f.Action("GoToEnhancePet", &WalkthroughTipUI::GoToEnhancePet);
        f.Action("GoToLevelUp", &WalkthroughTipUI::GoToLevelUp);
        f.Action("GoToGacha", &WalkthroughTipUI::GoToGacha);
    }

private:
    void GoToEnhanceWeapon() {
        Close();
        Window_Item_Inventory::Open(false, 1);
    }
    void GoToEnhancePet() {
        Close();
        Window_Pet_Inventory::Open(2);
    }
    void GoToLevelUp() {
        Close();
        BFMenuUI::OpenUI(MenuItemType::SkillTree);
    }
    void GoToGacha() {
        Close();
        BFMenuUI::OpenUI(MenuItemType::GachaShop);
    }
};

COMPONENT(WalkthroughTipUI);
