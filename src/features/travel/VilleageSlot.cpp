#include "features/travel/VilleageSlot.h"

#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/monsters/MonsterBookDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(VilleageSlot);

using enum VilleageSlot::E_VILLIEAGE_SLOT_TYPE;

void VilleageSlot::NameFields(Fields& f) {
    f("m_spriteBackGround", m_spriteBackGround);
    f("m_spriteSelected", m_spriteSelected);
    f("autoButton", autoButton);
    f("villeageName", villeageName);
    f("spritePlayerMark", spritePlayerMark);
    f.Action("OnClickSlot", &VilleageSlot::OnClickSlot);
    f.Action("OnClickAutoMove", &VilleageSlot::OnClickAutoMove);
}

void VilleageSlot::Init(const WorldMapData& entry, SelectAction action) {
    Show(WORLD_MAP, entry.m_strName, MapDataManager::Instance()->GetMAPDataByMapIndex(entry.m_nMapIndex), action);
}

void VilleageSlot::Init(const MAPDATA& map, SelectAction action) { Show(MONSTER_BOOK, map.Name, &map, action); }

void VilleageSlot::Init(int optionKind, SelectAction action) {
    option = optionKind;
    Show(MONSTER_BOOK, MonsterBookDataManager::GetStringFromMonOptionType(static_cast<MonsterBookOptionType>(option)),
         nullptr, action);
}

void VilleageSlot::Show(E_VILLIEAGE_SLOT_TYPE type, const std::string& name, const MAPDATA* map, SelectAction action) {
    m_eSlotType = type;
    mapData = map;
    selectSlotAction = std::move(action);
    villeageName->SetText(name);
    m_spriteSelected->SetSprite(type == WORLD_MAP ? "c_btn_11" : "c_window_64");
    for (const auto& sprite : {m_spriteBackGround, m_spriteSelected})
        sprite->SetDimensions({type == WORLD_MAP ? 220.f : 250.f, sprite->Dimensions().y});
    SetSelect(false);
    SetPlayerMark(false);
}

void VilleageSlot::SetSelect(bool on) {
    m_spriteSelected->Object().SetActive(on);
    autoButton->Object().SetActive(on && m_eSlotType == WORLD_MAP);
}

void VilleageSlot::OnClickSlot() {
    if (selectSlotAction) selectSlotAction(*this);
}

void VilleageSlot::OnClickAutoMove() {
    const auto isOpenCountry = [](const MAPDATA* map) {
        return map && (map->eMapInfoType == MapInfoType::FIELD || map->eMapInfoType == MapInfoType::SAFETY_ZONE);
    };
    const auto player = OwnCharacter();
    if (!player) return;
    const int here = FindOwnData()->MapIndex;
    if (!isOpenCountry(MapDataManager::Instance()->GetMAPDataByMapIndex(here)) || !isOpenCountry(mapData) ||
        mapData->MapIndex == here)
        return;
    StopAutoPlay();
    player->playerAI->StartAutoMove(std::make_shared<MapNodeXYLeap>(mapData->MapIndex), AUTO_TYPE::MOVING);
    OrvaneUIManager::Instance()->CloseAllUI();
}
