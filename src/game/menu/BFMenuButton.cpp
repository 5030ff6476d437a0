#include "game/menu/BFMenuButton.h"

#include "engine/BoxCollider.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/hud/TutorialButton.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(BFMenuButton);

void BFMenuButton::Dress(std::string_view icon, int captionId, Badges badges) {
    sprite->SetSprite(icon);
    textMesh->SetText(cText::GetText(captionId));
    inducingObject->SetInducingTypes(std::move(badges));
}

void BFMenuButton::MarkForTutorial(TutorialTag tag) {
    Object().Add<TutorialButton>()->Init(tag, uiItem, uiItem->Object().Get<BoxCollider>(), &sprite->Object(), sprite);
}

void BFMenuButton::NameFields(Fields& f) {
    f("uiItem", uiItem);
    f("Icon", sprite);
    f("Caption", textMesh);
    f("Badge", inducingObject);
}
