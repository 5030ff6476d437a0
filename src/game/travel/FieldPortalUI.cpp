#include "game/travel/FieldPortalUI.h"

#include "engine/Layers.h"
#include "engine/Numbers.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/data/texts/GameObjectUtilsFormats.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/windows/Follow.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(FieldPortalUI);

static constexpr int FirstNameText = 1000000, LevelMargin = 5;
static constexpr std::string_view ColorText[] = {"888FFFFF", "CFFF2DFF", "F61FF00F"}; // indexed by RecommendType

void FieldPortalUI::NameFields(Fields& f) {
    f("portalText", portalText);
    f.Optional("portalLevelText", portalLevelText);
}

void FieldPortalUI::OnWake() {
    for (const auto& text : {portalText, portalLevelText})
        if (text) text->Object().layer = Layers::ByName("NOT_IN_CLOSE_UPS");
    const auto level = [] {
        const auto own = FindOwnData();
        return own ? own->Level() : 0;
    };
    Follow(this, level, [this] {
        if (MapEvent) SetData(*MapEvent, portalType);
    });
}

FieldPortalUI::RecommendType FieldPortalUI::GetRecommendType(int characterLevel, const MAPDATA& mapData) {
    if (characterLevel < mapData.RecommendLevelMin - LevelMargin) return RecommendType::HARD;
    return characterLevel > mapData.RecommendLevelMax + LevelMargin ? RecommendType::EASY : RecommendType::NORMAL;
}

const MAPDATA* FieldPortalUI::DestinationOf(const MAPEVENT& mapEvent) {
    const auto maps = MapDataManager::Instance();
    const EVENTPORTAL* portal = mapEvent.EventTypeID ? maps->GetData_EVENTPORTAL(mapEvent.EventTypeID) : nullptr;
    return portal ? maps->GetMAPDataByMapIndex(portal->MapIndex()) : nullptr;
}

void FieldPortalUI::SetData(const MAPEVENT& mapEvent, PortalManager::ePortalType type) {
    MapEvent = &mapEvent;
    portalType = type;
    const MAPDATA* map = DestinationOf(mapEvent);
    const bool toTown = type == PortalManager::ePortalType::Town;
    const bool hasLevels = map && !toTown && !map->RecommendLevel.empty();
    if (portalLevelText) portalLevelText->Object().SetActive(hasLevels || (map && toTown));

    std::string name = cText::GetText(FirstNameText + mapEvent.No, "TEXT_ERROR");
    if (const auto own = FindOwnData(); own && hasLevels) {
        const std::string_view color = ColorText[static_cast<int>(GetRecommendType(own->Level(), *map))];
        name = GameObjectUtils::ColorForm(name, color);
        if (portalLevelText)
            portalLevelText->SetText(GameObjectUtils::ColorForm(Format("[LV {0}]", map->RecommendLevel), color));
    }
    SetPortalName(name);
    currentX = ToInt(Object().Position().x * (1 / cMap::TileTexelWidth));
    currentY = ToInt(Object().Position().y * (1 / cMap::TileTexelHeight));
}

void FieldPortalUI::SetPortalName(const std::string& newName) { portalText->SetText(newName); }
bool FieldPortalUI::isVisible() const { return Object().ActiveSelf(); }
void FieldPortalUI::SetVisible(bool isShow) { Object().SetActive(isShow); }
