#pragma once
#include "engine/Component.h"
#include "game/menu/UpperMenuListUI.h"

class Kit2dSprite;

/// The button for group purchases, next to the upper menu. Shown while that menu is closed.
class GroupPurchaseButton : public Component {
public:
    void Init(); // call on a new map: the icon shows whether a season is running
    void OnChangeUpperMenuList(UpperMenuListUI::MenuState state);
    void NameFields(Fields& f) override;

private:
    void OnClick();
    Ref<Kit2dSprite> sprite;
};
