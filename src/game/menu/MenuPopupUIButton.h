#pragma once
#include "game/menu/BFMenuUI.h"

class BoxCollider;
class CustomTextMesh;
class InducingObject;
class Kit2dSprite;

/// A card of the menu's popup. The whole of it is the button.
class MenuPopupUIButton : public Component {
public:
    Ref<Kit2dUIItem> uiItem;

    void SetData(MenuItemType type);
    Vector2 Size() const;
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> nameText, descText, enterButtonText;
    Ref<Kit2dSprite> sprite, enterButton;
    Ref<BoxCollider> box;
    Ref<InducingObject> inducingObject;
};
