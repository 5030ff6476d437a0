#pragma once
#include "game/menu/BFMenuUI.h"

class BoxCollider;
class CustomTextMesh;
class InducingObject;
class Kit2dSprite;

/// A card in the menu's popup. A tap anywhere on the card opens its feature.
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
