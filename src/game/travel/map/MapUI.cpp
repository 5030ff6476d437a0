#include "game/travel/map/MapUI.h"

#include "engine/Pixels.h"
#include "game/monster/MonsterAI.h"
#include "game/npc/NpcControl.h"
#include "game/party/PartyManager.h"
#include "game/travel/FieldPortalUI.h"
#include "game/travel/map/MapUITemplate.h"
#include "game/travel/map/MarkHolder.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/monsters/MonsterGameData.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(MapNameUI);
COMPONENT(MapUI);

static constexpr float PieceScale = 3;

static Vector2 PlaceOf(const Component& inField) { return inField.Object().Position().XY() * MapUI::Scale; }
static void PutMark(SceneObject& mark, Vector2 place) {
    mark.SetLocalPosition({place.x, place.y, mark.LocalPosition().z});
}

void MapNameUI::NameFields(Fields& f) {
    f("curMap", curMap);
    f("worldMap", worldMap);
    f("mapName", mapName);
}

void MapUI::NameFields(Fields& f) {
    f("_viewRoot", _viewRoot);
    f("_touchButton", _touchButton);
    f("_mapNameText", _mapNameText);
    f("_notiIcon", _notiIcon);
    f("_dragArea", _dragArea);
    f("_mapHolder", _mapHolder);
    f("_mapUITemplateGO", _mapUITemplateGO);
    f("_playerMarkGO", _playerMarkGO);
    f("_npcMarkHolder", _npcMarkHolder);
    f("_portalMarkHolder", _portalMarkHolder);
    f("_monsterMarkHolder", _monsterMarkHolder);
    f("_partyMarkHolder", _partyMarkHolder);
    InPixels(f, "_visiablePixelSize", _visiablePixelSize);
}

bool MapUI::CanOpenMiniMap() const {
    return _currentMapData && _currentMapData->Map_Count != 0 && _currentMapData->Map_Width_Size >= _visiableCutLine;
}

void MapUI::SetMapData(const MAPDATA& map, const std::shared_ptr<SpriteCollection>& collection) {
    _currentMapData = &map;
    _notiIcon->SetActive(false);
    _dragArea->SetActive(true);
    _totalMapSize = _mapUITemplateGO->LayOut(*_mapHolder, collection, map, PieceScale);
    _mapNameText->SetText(map.Name);
}

void MapUI::SetInvalid() {
    _currentMapData = nullptr;
    _notiIcon->SetActive(true);
    _dragArea->SetActive(false);
    _mapNameText->SetText("");
}

void MapUI::ShowPos(Vector2 position) {
    const auto shift = [](float wanted, float total, float window) {
        return (total > window ? std::clamp(wanted, window / 2, total - window / 2) : total / 2) - window / 2;
    };
    PutMark(*_dragArea, {-shift(position.x * Scale, _totalMapSize.x, _visiablePixelSize.x),
                         shift(-position.y * Scale, _totalMapSize.y, _visiablePixelSize.y)});
}

void MapUI::SetPlayerMark(Vector2 position) {
    _playerMarkGO->SetActive(true);
    PutMark(*_playerMarkGO, position * Scale);
}

void MapUI::SetNPCMark(const std::vector<Ref<NpcControl>>& npcs) {
    _npcMarkHolder->Clear();
    for (const auto& npc : npcs)
        if (npc->NpcDat) _npcMarkHolder->Add(PlaceOf(*npc), NpcMarkOf(*npc, MarkedOn::Minimap));
}

void MapUI::SetPortalMark(const std::vector<Ref<FieldPortalUI>>& portals) {
    _portalMarkHolder->Clear();
    for (const auto& portal : portals) _portalMarkHolder->Add(PlaceOf(*portal));
}

void MapUI::SetMonsterMark(const std::vector<Ref<MonsterAI>>& monsters) {
    _monsterMarkHolder->Clear();
    _monsterMarkPairs.clear();
    for (const auto& monster : monsters) {
        const auto sprite = Format("minimap_{0}", static_cast<int>(monster->monsterDatas.monsterType()));
        _monsterMarkPairs.emplace_back(monster, _monsterMarkHolder->Add(PlaceOf(*monster), sprite));
    }
    UpdatePartyMonsterMarkPos();
}

void MapUI::SetPartyMark(const std::vector<std::shared_ptr<PartyMember>>& members) {
    _partyMarkHolder->Clear();
    partyMarks.clear();
    for (const auto& member : members) partyMarks.emplace_back(member, _partyMarkHolder->Add({}));
}

void MapUI::ClearAllMark() {
    _playerMarkGO->SetActive(false);
    SetNPCMark({});
    SetPortalMark({});
    SetMonsterMark({});
    SetPartyMark({});
}

void MapUI::UpdatePartyMonsterMarkPos() {
    std::erase_if(_monsterMarkPairs, [](const auto& pair) {
        if (!pair.first) Destroy(pair.second);
        return !pair.first;
    });
    for (const auto& [monster, mark] : _monsterMarkPairs) {
        const eAiStateType state = monster->AiStateType();
        mark->SetActive(state != eAiStateType::NONE && state != eAiStateType::DEAD &&
                        state != eAiStateType::RESPAWNING);
        PutMark(*mark, PlaceOf(*monster));
    }
    for (const auto& [member, mark] : partyMarks) {
        const Vector2 at = member->GetMiniMapPos();
        PutMark(*mark, Vector2{at.x, -at.y} * Scale);
    }
}
