#include "game/npc/NpcAutoSlot.h"

#include "engine/Fields.h"
#include "engine/Numbers.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "ground/data/tables/npcs/NpcDatas.h"
#include "ground/data/tables/npcs/NpcKind.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/CustomUtilsText.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

static constexpr int FindNpcText = 262106;

COMPONENT(NpcAutoMainSlot);
COMPONENT(NpcAutoSubSlot);

using cText::GetText;

void NpcAutoSlot::Init(SlotData data, int map, ClickSlotBtn click) {
    Data = data;
    mapIndex = map;
    clickEvent = std::move(click);
    button->OnClick.RemoveOwner(this);
    button->OnClick.Add(this, &NpcAutoSlot::BtnClickEvent);
    SetDisplay();
}

void NpcAutoSlot::BtnClickEvent() { clickEvent(this); }

void NpcAutoSlot::NameFields(Fields& f) {
    f("button", button);
    f("btnTMesh", btnTMesh);
}

void NpcAutoMainSlot::SetDisplay() {
    const NpcKind& kind = NpcKind::Of(Data.NPCDatas->type);
    npcTypeIcon->SetSprite(kind.listIcon);
    npcTypeTMesh->SetText(GetText(kind.nameId));
    typeDesTMesh->SetText(kind.descriptionId ? GetText(kind.descriptionId) : "");
    btnTMesh->SetText(GetText(FindNpcText));
}

void NpcAutoMainSlot::NameFields(Fields& f) {
    NpcAutoSlot::NameFields(f);
    f("npcTypeIcon", npcTypeIcon);
    f("npcTypeTMesh", npcTypeTMesh);
    f("typeDesTMesh", typeDesTMesh);
}

void NpcAutoSubSlot::SetDisplay() {
    npcName->SetText(CustomUtils::GetNpcName(Data.NPCDatas));
    int icon = 0;
    const bool hasIcon = TryParse(Data.NPCDatas->icon, icon);
    npcIcon->Object().SetActive(hasIcon);
    if (hasIcon) npcIcon->SetSprite(icon);
    btnTMesh->SetText(GetText(ButtonTexts::Go));
}

void NpcAutoSubSlot::BtnClickEvent() {
    if (const auto player = OwnCharacter())
        player->playerAI->StartAutoMove(std::make_shared<MapNodeEventLeap>(mapIndex, eMAPEVENTType::NPC, Data.EventID),
                                        AUTO_TYPE::MOVING);
    NpcAutoSlot::BtnClickEvent();
}

void NpcAutoSubSlot::NameFields(Fields& f) {
    NpcAutoSlot::NameFields(f);
    f("npcIcon", npcIcon);
    f("npcName", npcName);
}
