/*
 * Plays two particle puffs at the lower corners of a piece of furniture. Init loads them once, and
 * ShowEffect moves, scales and replays the same pair for each piece, so Init has to run first.
 */
#include "features/housing/placement/FurniturePlacingEffect.h"

#include "engine/Fields.h"
#include "engine/Layers.h"
#include "features/housing/placement/GameFurnitureShower.h"
#include "ground/data/bundles/BundlePatchManager.h"

COMPONENT(FurniturePlacingEffect);

static constexpr char EffectName[] = "FX_Housing_F_BatchComplete";

void FurniturePlacingEffect::NameFields(Fields& f) {
    f("effectOffset", effectOffset);
    f("scaleFactor", scaleFactor);
}

void FurniturePlacingEffect::Init() {
    for (int corner = 0; corner < 2; corner++) {
        const auto root = BundlePatchManager::Instance()->ResourcesLoadAndInstantiate<SceneObject>(
            AssetBundleGroupName::PublicEffect, EffectName);
        if (!root) return;
        root->SetParent(&Object(), false);
        root->SetLocalPosition({});
        root->SetLayerOfTree(Layers::ByName("3DObjects"));
        Puff& puff = puffs.emplace_back(Puff{root, {}});
        for (const auto& particles : root->GetAllInChildren<ParticleSystem>(true)) {
            particles->Stop();
            // Keeps the original size, since ShowEffect overwrites startSize and would otherwise
            // enlarge it further with each use.
            puff.sized.emplace_back(particles, particles->settings.startSize);
        }
    }
}

void FurniturePlacingEffect::ShowEffect(const GameFurnitureShower& shower) {
    constexpr float cellWidth = 0.32f, cellHeight = 0.16f;
    const PlacingPhysics2D& node = *shower.fObject->physicsComp;
    Object().SetPosition(shower.Object().Position() + Vector3{0, 0, -effectOffset});
    // Widths up to 4 give 0 and leave the size unchanged; 7 gives 3, so a scaleFactor of 0.1 means
    // 1.3 times the size; from 11 on it stays at 7.
    const float wider = static_cast<float>(std::clamp(node.Width(), 4, 11) - 4);
    float x = 0;
    for (const Puff& puff : puffs) {
        // For a piece 5 wide and 3 high, the puffs sit at x 0 and 1.6, both at y -0.48.
        puff.root->SetLocalPosition({x, -cellHeight * static_cast<float>(node.Height()), 0});
        x += cellWidth * static_cast<float>(node.Width());
        for (const auto& [particles, size] : puff.sized) {
            particles->settings.startSize = size * (scaleFactor * wider + 1);
            particles->sortingOrder = shower.curDrawingPriority + Constants::HousingValues::FloorSortingOrderOffset + 1;
            particles->Play();
        }
    }
}
