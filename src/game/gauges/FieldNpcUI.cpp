#include "game/gauges/FieldNpcUI.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/CharacterUI.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/npcs/NpcKind.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(FieldNpcUI);

void CharacterUI::Init(const std::string& npcNameString, eNPCEventType npcType, Faction faction,
                       const std::optional<std::string>& spriteNameToForce) {
    if (faction != Faction::NPC) return Debugs::LogError("Unknown Character type.");
    const auto plate = npcFieldUI ? nullptr : MakePlate(Constants::npcFieldUIResPath, faction);
    if (plate) npcFieldUI = plate->Get<FieldNpcUI>();
    if (npcFieldUI) npcFieldUI->Init(npcNameString, npcType, spriteNameToForce);
}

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
