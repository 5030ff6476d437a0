#pragma once
#include "features/housing/placement/HousingPetMovingProcess.h"
#include "features/housing/placement/IFurnitureShower.h"
#include "ground/data/tables/constants/EffectNames.h"

#include <optional>

struct PetGameData;

/// Draws a pet that lives in the house.
class GamePetShower : public IFurnitureShower {
public:
    void Init(const PetGameData& pet);

    Ref<SceneObject> visualPosTrans() const override { return petInstance; } // the model, since it walks around
    // shows a puff of dust at the pet's new place
    void OnFurniturePlacingStateChanged() override;
    void ShowUpgradingEffect() override { AttachEffect(Constants::FX_Pet_Upgrading); }
    void ShowUpgradeFinishedEffect() override { AttachEffect(Constants::FX_Pet_UpgradeFinished); }
    void ShowLevelUpEffect(bool isMaxLevel);

    /// Lets the pet walk on the free cells of the layer MidFloor. If it is already walking there, it continues.
    void StartMoving(const CellSet& unusedMidFloor, bool syncMoving = false);
    void StopMoving();
    void PauseMoving();
    void ContinueMoving();
    void StartIdle2Animation();

    void ShowHandle() { handleObject->SetActive(true); }
    void HideHandle() { handleObject->SetActive(false); }

    void OnFixedStep() override;

private:
    static Ref<SceneObject> CreatePetModel(const PetGameData& pet);
    void AttachEffect(const char* name);

    Ref<SceneObject> petInstance, handleObject;
    Ref<PetAnimation> petAnimation;
    std::optional<HousingPetMovingProcess> movingProcess;
    std::vector<Ref<ParticleSystem>> placingEffect;
    Ref<SceneObject> levelUpEffects[2]; // the first for reaching the last level, the second for any other level
    bool isMovingEnabled = false;
};
