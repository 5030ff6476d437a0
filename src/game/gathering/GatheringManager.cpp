#include "game/gathering/GatheringManager.h"

#include "engine/Template.h"
#include "engine/particles/ParticleSystem.h"
#include "game/character/player/Gathering.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/effects/EffectManager.h"
#include "game/gathering/GatheringLook.h"
#include "game/gathering/GatheringResource.h"
#include "game/gathering/PointPlacement.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/PlacesOnMap.h"
#include "game/world/grid/CommonUtilGround.h"
#include "ground/core/util/ShareOf.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/events/CollectDataManager.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "ground/net/wire/RecordReader.h"

static constexpr float PointDepth = -3;
// the fishing place is the same on every map that has fish
static constexpr Vector3 FishingPlace{16.48f, -12, PointDepth};

static bool Overlap(const Rect& a, const Rect& b) {
    return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top();
}

GatheringManager::GatheringManager() = default;
GatheringManager::~GatheringManager() = default;

void GatheringManager::OnWake() {
    const auto world = GameSettingsManager::Instance();
    world->OnProcessAfterMapChangeComplete.Add(this, &GatheringManager::CreateResources);
}

void GatheringManager::SetMapGathering(const GSArray& resources) {
    for (const GSDataWrapper& each : resources) {
        Record record{};
        RecordReader("gathering point", *each.GetGSObject())("1", record.key)("2", record.kind)("3", record.x)(
            "4", record.row);
        if (isLoadComplete) Create(record);
        else waiting.push_back(record);
    }
}

void GatheringManager::CreateResources() {
    isLoadComplete = true;
    for (const Record& record : std::exchange(waiting, {})) Create(record);
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    if (const CollectDatas* fish = map ? CollectDataManager::Instance()->GetFishingData(map->MapIndex) : nullptr)
        Create(fish->id, *fish, FishingPlace, true);
}

void GatheringManager::Create(const Record& record) {
    const auto world = GameSettingsManager::Instance();
    const MAPDATA* map = world->CurCurMapData();
    const CollectDatas* kind = CollectDataManager::Instance()->GetCollectData(record.kind);
    const MOBARRANGE* row = MobArrangeManager::Instance()->GetData_MOBARRANGE(record.row);
    if (!map || !kind || !row || row->MapIndex() != map->MapIndex) return;

    const Rect area = MonsterSpawnManager::CalcSpawnArea(map, row);
    const float share = ShareOf(record.x - row->RectLeft, row->RectRight - row->RectLeft);
    PointPlacement placement{world->atrData, PortalPlaces(),
                             [&](float x) { return CommonUtil::GetNearestGround(x, area, 0); }};
    const Vector2 place = placement.Near(area.x + std::clamp(share, 0.f, 1.f) * area.width);
    Create(record.key, *kind, {place.x, place.y, PointDepth}, false);
}

void GatheringManager::Create(int key, const CollectDatas& kind, Vector3 place, bool isFishing) {
    if (kind.resPath.empty()) return;
    const auto original =
        BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicCommon, kind.resPath);
    if (!original) return;
    DestroyCollect(key);
    const auto object = Instantiate(original, Ref(&Object()));
    object->SetPosition(place);
    const auto point = object->Get<GatheringResource>();
    point->Init(key, kind, isFishing);
    points.push_back(point);

    const auto effect = EffectManager::Instance()->LoadEffect("FX_Gather_Effect");
    if (!effect) return;
    const auto shine = Instantiate(effect, object);
    shine->SetLocalPosition({0, -0.2f, -0.01f});
    if (!isFishing) return;
    for (const auto& system : shine->GetAllInChildren<ParticleSystem>(true)) { // spreads the shine along the whole bank
        system->settings.box = {GatheringResource::FishingWidth * 2, 0};
        system->settings.rateOverTime = 15;
    }
}

Ref<GatheringResource> GatheringManager::Point(int key) const {
    const auto found = std::ranges::find_if(points, [=](const auto& each) { return each && each->EventNo == key; });
    return found != points.end() ? *found : nullptr;
}

Ref<GatheringResource> GatheringManager::PointOfKind(int collectId) const {
    const auto found =
        std::ranges::find_if(points, [=](const auto& each) { return each && each->Data->id == collectId; });
    return found != points.end() ? *found : nullptr;
}

Ref<GatheringResource> GatheringManager::FishingPoint() const {
    const auto found = std::ranges::find_if(points.rbegin(), points.rend(), [](const auto& each) {
        return each && each->Data->gatherType == eGatherType::Fishing;
    });
    return found != points.rend() ? *found : nullptr;
}

void GatheringManager::DestroyCollect(int key) {
    std::erase_if(waiting, [=](const Record& each) { return each.key == key; });
    const auto point = Point(key);
    if (!point) return;
    std::erase(points, point);
    DestroyNow(&point->Object());
}

int GatheringManager::GetCollisionCollectKey(Rect area, bool& isFishing) const {
    for (const auto& point : points)
        if (point && Overlap(point->GatheringRect(), area)) {
            isFishing = point->IsFishing;
            return point->EventNo;
        }
    return -1;
}

Rect GatheringManager::GetFishingRect() const {
    const float width = GatheringResource::FishingWidth, height = GatheringResource::Height;
    return {FishingPlace.x - width, FishingPlace.y - height, width * 2, height * 2};
}

void GatheringManager::ClearAll() {
    CancelGathering(GatherCancelType::MAP);
    isLoadComplete = false;
    nextStart = 0;
    for (const auto& point : std::exchange(points, {}))
        if (point) DestroyNow(&point->Object());
    others.clear();
}

// Functions that game/character calls (player/Gathering.h).

bool IsHeroGathering() {
    const auto manager = GatheringManager::Instance(); // null at shutdown
    return manager && manager->isGathering;
}
bool IsGathering(int cid) {
    return GatheringManager::Instance()->CheckPlayerGathering(CharacterManager::Instance()->GetPlayerCharacterInit(cid),
                                                              true);
}
bool IsAtGatheringPoint(Rect body, bool fishing) {
    const auto manager = GatheringManager::Instance();
    bool isFish = false;
    return fishing ? Overlap(manager->GetFishingRect(), body) : manager->GetCollisionCollectKey(body, isFish) >= 0;
}
