#pragma once
#include "engine/Component.h"
#include "engine/Vector.h"

class BoxCollider;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
class Kit2dUITweenItem;

/// A button in the old talk window.
class CommonTalkButton : public Component {
public:
    Ref<Kit2dSprite> background;
    Ref<CustomTextMesh> tMesh;
    Ref<Kit2dUIItem> uiItem;
    Ref<Kit2dUITweenItem> m_Tween; // may be null
    Ref<BoxCollider> coll;
    int id = 0;

    void SetLook(const std::string& sprite, const std::string& label);
    void SetTouchArea(Vector3 center, Vector3 size);
    void NameFields(Fields& f) override;
};

/// A button with a price.
class CommonTalkeGoodsButton : public CommonTalkButton {
public:
    Ref<Kit2dSprite> priceIcon;
    Ref<CustomTextMesh> priceTMesh;
    void NameFields(Fields& f) override;
};
