#include "features/travel/PlaceDetailPopup.h"

#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/events/CollectDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/MapNames.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIScreen.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(PlaceDetailSlot);
COMPONENT(PlaceDetailPopup);

using Rows = std::vector<PlaceDetailSlotData>;

static constexpr int HuntingTitle = 261848, NotInTutorialText = 263394;
static constexpr size_t MostHuntingGrounds = 5;

Window_Place_Detail::Window_Place_Detail() : ScreenRequest(UIScreen::WINDOW_PLACE_DETAIL), isHuningGroundReco(true) {}
Window_Place_Detail::Window_Place_Detail(const ItemGameData* item)
    : ScreenRequest(UIScreen::WINDOW_PLACE_DETAIL), m_Data(item) {}
Window_Place_Detail::Window_Place_Detail(const PetGameData* pet)
    : ScreenRequest(UIScreen::WINDOW_PLACE_DETAIL), m_petData(pet) {}

void PlaceDetailSlot::NameFields(Fields& f) {
    f("m_textPlace", m_textPlace);
    f("m_textNeedLevel", m_textNeedLevel);
    f("m_btnMoveMap", m_btnMoveMap);
    f.Action("OnClickMoveMap", &PlaceDetailSlot::OnClickMoveMap);
}

void PlaceDetailSlot::SetData(const PlaceDetailSlotData& data) {
    const MAPDATA* map = m_MapInfoData = data.MapData;
    gatheringPoint = data.gatheringPoint;
    m_textPlace->SetText(map            ? map->Name
                         : data.DropIdx ? CommonUtil::GetSpecialDropMapText(data.DropIdx)
                                        : cText::GetText(ThingTexts::NoKnownPlace));
    m_btnMoveMap->SetActive(map);
    m_textNeedLevel->Object().SetActive(map && !map->RecommendLevel.empty());
    if (map) m_textNeedLevel->SetText("LV." + map->RecommendLevel);
}

void PlaceDetailSlot::OnClickMoveMap() {
    if (Lessons::isPlayingTutorial()) return OrvaneUIManager::YesPopup(NotInTutorialText);
    const int target = m_MapInfoData->MapIndex;
    const MAPEVENT* point = gatheringPoint;
    OrvaneUIManager::Instance()->CloseAllUI();
    const auto own = FindOwnData();
    const auto player = OwnCharacter();
    if (!player) return;
    if (point)
        player->playerAI->StartAutoMove(
            std::make_shared<MapNodeEventLeap>(target, eMAPEVENTType::GATHERING, point->No), AUTO_TYPE::MOVING);
    else if (own->MapIndex != target)
        player->playerAI->StartAutoMove(std::make_shared<MapNodeXYLeap>(target, own->UID), AUTO_TYPE::HUNTING);
}

static Rows DropPlaces(std::span<const int> codes) {
    Rows rows;
    for (const int code : codes) {
        if (code == 0) continue;
        const bool special = !CommonUtil::GetSpecialDropMapText(code).empty();
        rows.push_back({special ? nullptr : MapDataManager::Instance()->GetMAPDataByMapIndex(code), code});
    }
    std::ranges::stable_partition(rows, [](const PlaceDetailSlotData& row) { return !row.MapData; });
    return rows.empty() ? Rows(1) : rows;
}

static Rows RowsFor(const Window_Place_Detail& request) {
    if (request.m_Data) {
        const ItemGameData* item = ItemDataManager::Instance()->GetItemData(request.m_Data->m_nId);
        if (!item) return {};
        Rows rows = DropPlaces(item->m_DropMapIndex);
        const auto yieldsIt = [item](const CollectDatas& kind) { return kind.Yields(item->m_nId); };
        for (PlaceDetailSlotData& row : rows)
            if (row.MapData)
                row.gatheringPoint = CollectDataManager::Instance()->FindPoint(row.MapData->MapIndex, yieldsIt);
        return rows;
    }
    if (request.m_petData) {
        const PetGameData* pet = PetDataManager::Instance()->GetPetDataByID(request.m_petData->m_nId);
        return pet ? DropPlaces(pet->m_nDropMapList) : Rows();
    }
    Rows rows;
    if (const auto own = FindOwnData(); own && request.isHuningGroundReco)
        for (const MAPDATA* map : MapDataManager::Instance()->GetMAPDataRecommendationList(own->Level()))
            if (rows.size() < MostHuntingGrounds) rows.push_back({map});
    return rows;
}

void PlaceDetailPopup::NameFields(Fields& f) {
    PanelPopup::NameFields(f);
    f("textTitle", textTitle);
    f("scroll", scroll);
}

void PlaceDetailPopup::OnWake() {
    GameSettingsManager::Instance()->OnStartMapChange.Add(this, &PlaceDetailPopup::CloseIfNotDestoried);
}

void PlaceDetailPopup::SetScreen(const OpenRequest& data) {
    Show(data ? RequestAs<Window_Place_Detail>(data) : Window_Place_Detail());
}

void PlaceDetailPopup::InitByData(const ItemGameData* item) { Show(Window_Place_Detail(item)); }

void PlaceDetailPopup::Show(const Window_Place_Detail& request) {
    if (request.isHuningGroundReco) textTitle->SetText(cText::GetText(HuntingTitle));
    helper = scroll->ToHelper<PlaceDetailSlot, PlaceDetailSlotData>();
    helper->SetData(RowsFor(request), true);
}
