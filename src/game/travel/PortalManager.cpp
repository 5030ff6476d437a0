#include "game/travel/PortalManager.h"

#include "engine/Template.h"
#include "game/hub/GameScene_Base.h"
#include "game/hub/MultiGameManager.h"
#include "game/travel/FieldPortalUI.h"
#include "game/travel/MapEventManager.h"
#include "game/world/PlacesOnMap.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/GameLayers.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/tables/sound/SoundData.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/account/AccountDataManager.h"

using enum PortalManager::ePortalType;

static constexpr const char* TemplateOfType[] = {"PortalPrefab_T", "PortalPrefab_F_Lock", "PortalPrefab_F_Open",
                                                 "PortalPrefab_F_Progress"};
static constexpr int HiddenPortals = 32, InProgress = 1, Fulfilled = 2;

PortalManager::ePortalType PortalManager::GetPortalType(const MAPEVENT& mapEvent) {
    if (mapEvent.eEventType() != eMAPEVENTType::PORTAL && mapEvent.eEventType() != eMAPEVENTType::TELEPORT)
        return FieldLock;
    const auto account = AccountDataManager::Instance();
    if (const int step = mapEvent.ObjectTerrain) {
        if (account->portalQuestStep < step) return FieldLock;
        return account->portalQuestStep == step && account->portalQuestState == InProgress ? FieldQuest : FieldOpen;
    }
    if (const int place = mapEvent.ObjectFlip; place >= 1) {
        if (place > HiddenPortals || account->hiddenPortalQuestClear()[place - 1]) return FieldOpen;
        const int state = account->hiddenPortalQuestPos == place ? account->hiddenPortalQuestState : 0;
        return state == InProgress ? FieldQuest : state == Fulfilled ? FieldOpen : FieldLock;
    }
    const MAPDATA* destination = FieldPortalUI::DestinationOf(mapEvent);
    return destination && destination->eMapInfoType == MapInfoType::SAFETY_ZONE ? Town : FieldOpen;
}

void PortalManager::Init(const MAPDATA* _mapData, Events portalList, const Events& teleportList) {
    mapData = _mapData;
    portalList.insert(portalList.end(), teleportList.begin(), teleportList.end());
    Build(std::move(portalList));
    OnCreateCompleted();
}

void RefreshPortals() { PortalManager::Instance()->Refresh(); }

void PortalManager::Refresh() {
    std::vector<int> stayHidden;
    for (const MAPEVENT* event : portalEventList)
        if (event->eventSubType() == eEventSubType::VISIBLE_USER && !GetVisible(event->No) &&
            !MapEventManager::CheckRequireMapEvent(*event, false))
            stayHidden.push_back(event->No);
    Build(portalEventList);
    for (const int no : stayHidden) SetVisible(no, false);
    OnCreateCompleted();
}

void PortalManager::Clear() {
    for (const auto& plate : g_PortalList()) Destroy(Ref(&plate->Object()));
    portalEventList.clear();
    portalUIDic.clear();
}

void PortalManager::Build(Events events) {
    Clear();
    portalEventList = std::move(events);
    for (const MAPEVENT* event : portalEventList)
        if (!portalUIDic.contains(event->No)) Create(*event);
}

void PortalManager::Create(const MAPEVENT& mapEvent) {
    const ePortalType type = GetPortalType(mapEvent);
    const auto look = BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(
        AssetBundleGroupName::PublicCommon, TemplateOfType[static_cast<int>(type)]);
    if (!look) return;
    const auto [dx, dy] =
        cMap::SegmentOffset(mapData->Map_Link, mapEvent.MapID, mapData->Map_Width_Size, mapData->Map_Height_Size);
    const Vector3 place = cMap::MapToWorldCoord(Vector2(mapEvent.PosX + dx, mapEvent.PosY + dy),
                                                Constants::GameLayers::MAP_OBJECT0->Zoffset);
    const auto plate = portalUIDic[mapEvent.No] = Instantiate(look, place, {}, &Object())->Get<FieldPortalUI>();
    plate->SetData(mapEvent, type);
}

std::vector<Ref<FieldPortalUI>> PortalManager::g_PortalList() const {
    std::vector<Ref<FieldPortalUI>> plates;
    for (const auto& [no, plate] : portalUIDic)
        if (plate) plates.push_back(plate);
    return plates;
}

std::vector<Vector2> PortalPlaces() {
    std::vector<Vector2> places;
    for (const auto& plate : PortalManager::Instance()->g_PortalList())
        places.push_back(plate->Object().Position().XY());
    return places;
}

const EVENTPORTAL* PortalManager::GetEventPortalData(int mapEvent_No) const {
    const auto event = std::ranges::find(portalEventList, mapEvent_No, &MAPEVENT::No);
    if (event == portalEventList.end()) return nullptr;
    return MapDataManager::Instance()->GetData_EVENTPORTAL((*event)->EventTypeID);
}

Ref<FieldPortalUI> PortalManager::GetFieldPortalUI(int mapEvent_No) const {
    const auto found = portalUIDic.find(mapEvent_No);
    return found == portalUIDic.end() ? nullptr : found->second;
}

bool PortalManager::GetVisible(int mapEvent_No) const {
    const auto plate = GetFieldPortalUI(mapEvent_No);
    return plate && plate->isVisible();
}

void PortalManager::SetVisible(int mapEvent_No, bool value) {
    const auto plate = GetFieldPortalUI(mapEvent_No);
    if (!plate) return;
    plate->SetVisible(value);
    OnVisibleChanged();
}

void PortalManager::SetVisible(bool value) {
    for (const MAPEVENT* event : Events(portalEventList)) SetVisible(event->No, value);
}

void PortalManager::SetVisible(eMAPEVENTType targetType, bool value) {
    for (const MAPEVENT* event : Events(portalEventList))
        if (event->eEventType() == targetType) SetVisible(event->No, value);
}

bool PortalManager::GetIsPossibleToUse(const MAPEVENT& mapEvent, bool showMessage) const {
    const auto plate = GetFieldPortalUI(mapEvent.No);
    const bool usable = !plate || (plate->portalType != FieldLock && plate->portalType != FieldQuest);
    if (showMessage) ShowIsPossibleToUse(mapEvent, usable);
    return usable;
}

void PortalManager::Process(const MAPEVENT& mapEvent, const EVENTPORTAL* _portalData, bool bEditMode) {
    if (!GetIsPossibleToUse(mapEvent, true) && !bEditMode) return;
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    if (scene == GameScene::House || scene == GameScene::Wedding) {
        const EVENTPORTAL wayBack{};
        return SendPortalMove(mapEvent, &wayBack);
    }
    SendPortalMove(mapEvent, _portalData ? _portalData : GetEventPortalData(mapEvent.No));
    SoundManager::Instance()->Play(E_SOUND_PLAY_CONDITION::UI_USE_PORTAL, E_AUDIO_GROUP_TYPE::UI,
                                   E_AUDIO_CHANNEL_TYPE::UISE, E_AUDIO_CLIP_GROUP::Stop, nullptr, false, "Default", 1);
}

void PortalManager::SendPortalMove(const MAPEVENT& mapEvent, const EVENTPORTAL* portalData) {
    if (!portalData) return;
    if (mapEvent.eEventType() == eMAPEVENTType::TELEPORT)
        return MultiGameManager::Instance()->Request_Move_FieldPortal(mapEvent);
    const auto scene = GameScene_Base::Current();
    if (scene && mapEvent.eEventType() == eMAPEVENTType::PORTAL) scene->LeaveThrough(mapEvent);
}
