#include "features/housing/placement/GameFurnitureShower.h"

#include "engine/Template.h"
#include "engine/sprites/Kit2dSprite.h"
#include "engine/sprites/Kit2dSpriteAnimator.h"
#include "features/housing/placement/FurniturePlacingEffect.h"
#include "features/housing/placement/OrvaneResourceData.h"
#include "game/world/stage/StageAnimations.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/EffectNames.h"
#include "ground/data/tables/constants/HousingValues.h"
#include "ground/data/tables/constants/SortingLayers.h"
#include "ground/data/tables/housing/HousingDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "user/house/HouseHole.h"

using namespace Constants::HousingValues;
using namespace Constants::SortingLayers;
using Type = HousingFurniPrefData::ResourceType;

COMPONENT(GameFurnitureShower);

static constexpr float PieceDepth = 0.001f;
static constexpr int Lift = FloorSortingOrderOffset; // in front of everything that is behind the characters

void GameFurnitureShower::Init(Ref<SceneObject> furniPref, Ref<FurniturePlacingEffect> placingEffect) {
    furniturePlacingEffect = placingEffect;
    if (const auto drawn = Instantiate(furniPref, &Object())) {
        drawn->SetLocalPosition({});
        if (const auto data = drawn->Get<HousingFurniPrefData>())
            for (const auto& [object, type] : data->resourceDatas) Add(object, type, static_cast<int>(pieces.size()));
    }
    const PlacingPhysics2D& node = *fObject->physicsComp;
    const Vector3 size{CellWidth * static_cast<float>(node.Width()), CellHeight * static_cast<float>(node.Height()), 0};
    ListenToTouches(Object(), {size.x / 2, -size.y / 2, 0}, size);
    Object().SetLayerOfTree(Object().layer);
}

void GameFurnitureShower::Add(Ref<SceneObject> object, ::Type type, int layer) {
    if (!object) return;
    pieces.push_back({object, type, PieceDepth * static_cast<float>(layer)});
    const auto sprite = type == Type::Mask ? nullptr : object->Get<Kit2dSprite>();
    if (sprite) spriteList.push_back(sprite);
}

void GameFurnitureShower::OnFurniturePlacingStateChanged() {
    const PlacingPhysics2D& node = *fObject->physicsComp;
    const int layer =
        node.isMultiLayerFurniture ? 0 : static_cast<int>(node.LayerNodePlaced()) * LayerSortingOrderOffset;
    SetDrawPriority(1 + node.rank + node.multiLayerRank * MultiLayerSortingOrderOffset +
                    fObject->Floor() * FloorSortingOrderOffset + layer);
}

void GameFurnitureShower::SetRenderOrder(int priority, bool isPlacing) {
    const PlacingPhysics2D& node = *fObject->physicsComp;
    const bool isInFront = isPlacing || node.CurLayerType() == HousingLayerType::FrontFloor ||
                           node.furnitureLayer == eFurnitureLayer::Ceiling;
    for (const auto& [object, type, depth] : pieces) {
        const auto renderer = object ? object->Get<MeshRenderer>() : nullptr;
        if (!renderer) continue;
        const bool isNear = !isPlacing && (type == Type::HighPrioritySprite || isInFront);
        const Vector3 at = object->LocalPosition();
        object->SetLocalPosition({at.x, at.y, type == Type::Mask ? 0.5f : (isNear ? -11 : -1) + depth});
        if (type == Type::Mask)
            renderer->sortingOrder = StageMapBackTile - MaxFloor * FloorSortingOrderOffset; // in front of the house
        else if (type == Type::HighPrioritySprite)
            renderer->sortingOrder = Default + (isPlacing ? priority + Lift + 1 : 0);
        else renderer->sortingOrder = isInFront ? Default + priority + Lift : StageMapBackTile + priority;
    }
    // If two pieces overlap, a tap selects the one in front.
    const int rise = priority % FloorSortingOrderOffset + (isInFront ? Lift : 0);
    boxCollider->center.z = -0.0001f * static_cast<float>(rise);
    curDrawingPriority = priority;
    SortEffects();
}

void GameFurnitureShower::SetHighlightColor(Color color) {
    for (const auto& sprite : spriteList) sprite->SetColor(color);
}

// Effects.

void GameFurnitureShower::SortEffects() {
    for (const auto& effect : effects)
        if (effect)
            for (const auto& renderer : effect->GetAllInChildren<MeshRenderer>(true))
                renderer->sortingOrder = curDrawingPriority;
}

void GameFurnitureShower::ShowUpgradingEffect() {
    AttachUpgradingEffect(Constants::FX_Furniture_Upgrading, Constants::FX_Furniture_Upgrading_Side);
}
void GameFurnitureShower::ShowUpgradeFinishedEffect() {
    AttachUpgradingEffect(Constants::FX_Furniture_UpgradeFinished, Constants::FX_Furniture_UpgradeFinished_Side);
}

void GameFurnitureShower::AttachUpgradingEffect(const char* centerEffectName, const char* sideEffectName) {
    StartDisappear();
    const int width = fObject->physicsComp->Width();
    const float foot = -CellHeight * static_cast<float>(fObject->physicsComp->Height());
    for (int column = 0; column < width; column++)
        AddEffect(column == 0 || column == width - 1 ? sideEffectName : centerEffectName, Object(),
                  {CellWidth * (static_cast<float>(column) + 0.5f), foot, -2});
    SortEffects();
}

void GameFurnitureShower::ShowPlacingEffect() {
    if (furniturePlacingEffect) furniturePlacingEffect->ShowEffect(*this);
}

// Drawing from table rows.

std::vector<const FurnitureResourceData*> GameFurnitureShower::GetResourceDataList(
    const FurnitureAppearanceData& appearance) {
    std::vector<const FurnitureResourceData*> rows;
    for (const int id : appearance.ResourceIDList())
        if (const auto* row = HousingDataManager::Instance()->GetFurnitureResourceDataByID(id)) rows.push_back(row);
    return rows;
}

static std::shared_ptr<SpriteCollection> LoadCollection(const char* name) {
    return BundlePatchManager::Instance()->TryLoadResources<SpriteCollection>(
        AssetBundleGroupName::PublicFurnitureSprites, name);
}

void GameFurnitureShower::AttachResourceObjects(const FurnitureResourceData& data, SceneObject& parent) {
    constexpr int mask = -1, inFront = 1;
    enum Kind { Still, Rotating, Animated };
    const bool isMask = data.specialSetting == mask;
    const auto collection =
        isMask ? nullptr : LoadCollection(data.graysalpha != 0 ? "FurnitureGray" : "FurnitureNormal");
    if (!isMask && !collection) return;
    const auto object = SceneObject::Create(isMask ? "mask" : data.resource, &parent);
    object->layer = parent.layer;
    object->SetLocalPosition({data.posx, data.posy, 0});
    object->Add<OrvaneResourceData>()->res = data;
    if (isMask) {
        object->Add<HouseHole>()->Fit({data.scalex, data.scaley});
    } else {
        const auto sprite = object->Add<Kit2dSprite>();
        sprite->SetSprite(collection, data.resource);
        sprite->SetScale({data.scalex, data.scaley, 1});
    }
    if (data.type == Rotating) object->Add<RotateAnimation>()->SetConfig(static_cast<float>(data.extra) / 10000, 1);
    if (data.type == Animated) {
        const auto animator = object->Add<Kit2dSpriteAnimator>();
        animator->library = LoadCollection("FurnitureAni");
        animator->defaultClip = std::to_string(data.extra);
    }
    Add(object,
        isMask                           ? Type::Mask
        : data.specialSetting == inFront ? Type::HighPrioritySprite
                                         : Type::NormalPrioritySprite,
        data.layer);
    OnFurniturePlacingStateChanged(); // sets the furniture's drawing order
}
