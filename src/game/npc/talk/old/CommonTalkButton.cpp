#include "game/npc/talk/old/CommonTalkButton.h"

#include "engine/BoxCollider.h"
#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUITweenItem.h"

COMPONENT(CommonTalkButton);
COMPONENT(CommonTalkeGoodsButton);

void CommonTalkButton::SetLook(const std::string& sprite, const std::string& label) {
    background->SetSprite(sprite);
    tMesh->SetText(label);
}

void CommonTalkButton::SetTouchArea(Vector3 center, Vector3 size) {
    coll->center = center;
    coll->size = size;
    if (m_Tween) m_Tween->SetupStartingSize();
}

void CommonTalkButton::NameFields(Fields& f) {
    f("background", background);
    f("tMesh", tMesh);
    f("uiItem", uiItem);
    f.Optional("m_Tween", m_Tween);
    f("coll", coll);
}

void CommonTalkeGoodsButton::NameFields(Fields& f) {
    CommonTalkButton::NameFields(f);
    f("priceIcon", priceIcon);
    f("priceTMesh", priceTMesh);
}
