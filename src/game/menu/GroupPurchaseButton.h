#pragma once
#include "engine/Component.h"
#include "game/menu/UpperMenuListUI.h"

class Kit2dSprite;

/// The way to the group purchase beside the upper menu, while that is closed.
class GroupPurchaseButton : public Component {
public:
    void Init(); // for a new map: shows whether a season runs
    void OnChangeUpperMenuList(UpperMenuListUI::MenuState state);
    void NameFields(Fields& f) override;

private:
    void OnClick();
    Ref<Kit2dSprite> sprite;
};
