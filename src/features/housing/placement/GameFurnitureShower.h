#pragma once
#include "features/housing/placement/HousingFurniPrefData.h"
#include "features/housing/placement/IFurnitureShower.h"

class FurniturePlacingEffect;
class Kit2dSprite;
struct FurnitureAppearanceData;
struct FurnitureResourceData;

/// Draws a piece of furniture: behind the characters, unless it is on the front floor or hangs from the ceiling.
class GameFurnitureShower : public IFurnitureShower {
public:
    void Init(Ref<SceneObject> furniPref, Ref<FurniturePlacingEffect> placingEffect);

    Ref<SceneObject> visualPosTrans() const override { return &Object(); }
    /// Sets the drawing order among the furniture, depending on where the piece is placed.
    void OnFurniturePlacingStateChanged() override;
    void SetDrawPriority(int priority) { SetRenderOrder(priority, false); }
    void SetPlacingRenderOrder(int priority) override { SetRenderOrder(priority, true); }
    int curDrawingPriority = 0;
    void SetHighlightColor(Color color) override;

    void ShowUpgradingEffect() override;
    void ShowUpgradeFinishedEffect() override;
    void ShowPlacingEffect();

    /// The second way to draw furniture: from the resources listed in a row of FurnitureAppearanceData.
    static std::vector<const FurnitureResourceData*> GetResourceDataList(const FurnitureAppearanceData& appearance);
    void AttachResourceObjects(const FurnitureResourceData& data, SceneObject& parent);

private:
    struct Piece {
        Ref<SceneObject> object;
        HousingFurniPrefData::ResourceType type;
        float depth; // distance from the camera
    };
    void Add(Ref<SceneObject> object, HousingFurniPrefData::ResourceType type, int layer);
    void SetRenderOrder(int priority, bool isPlacing);
    void SortEffects();
    void AttachUpgradingEffect(const char* centerEffectName, const char* sideEffectName);

    std::vector<Ref<Kit2dSprite>> spriteList;
    std::vector<Piece> pieces;
    Ref<FurniturePlacingEffect> furniturePlacingEffect;
};
