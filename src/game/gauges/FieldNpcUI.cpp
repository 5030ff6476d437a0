#include "game/gauges/FieldNpcUI.h"

#include "engine/sprites/Kit2dSprite.h"
#include "ground/data/tables/npcs/NpcKind.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(FieldNpcUI);

void FieldNpcUI::Init(const std::string& npcNameString, eNPCEventType iconType,
                      const std::optional<std::string>& spriteNameToForce) {
    npcName->SetText(npcNameString);
    if (nameTransform) nameTransform->SetLocalPosition({0, 1 + 0.2f * Object().Parent()->LocalScale().x, -2});
    const std::string icon = spriteNameToForce.value_or(CommonUtil::GetNpcTypeIcon(iconType));
    typeIcon->Object().SetActive(!icon.empty());
    typeIcon->SetSprite(icon);
    if (npcNameBox) npcNameBox->SetDimensions({npcName->GetTextWidth() * 90 + 32, npcNameBox->Dimensions().y});
}

void FieldNpcUI::NameFields(Fields& f) {
    f.Optional("npcNameBox", npcNameBox);
    f("npcName", npcName);
    f("typeIcon", typeIcon);
    f.Optional("nameTransform", nameTransform);
}
