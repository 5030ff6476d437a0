#include "game/hud/TutorialButton.h"

#include "engine/BoxCollider.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(TutorialButton);

void TutorialButton::Init(TutorialTag tag, Ref<Kit2dUIItem> item, Ref<BoxCollider> box, Ref<SceneObject> iconObject,
                          Ref<Kit2dSprite> icon) {
    TutoTag = tag;
    UiItem = item;
    BtnCollider = box;
    IconImageGO = iconObject;
    IconImage = icon;
}

Ref<TutorialButton> TutorialButton::Find(const SceneObject& top, TutorialTag tag) {
    for (const auto& each : top.GetAllInChildren<TutorialButton>(true))
        if (each->TutoTag == tag) return each;
    return nullptr;
}

void TutorialButton::NameFields(Fields& f) {
    f("tutoTag", TutoTag);
    f("uiItem", UiItem);
    f("btnCollider", BtnCollider);
    f("iconImageGO", IconImageGO);
    f.Optional("iconImage", IconImage);
}
