#pragma once
#include "ground/core/Singleton.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dSpriteFromTexture;
enum class GenderType : int;
enum class JobBaseType : int;

/// Briefly shows a job's illustration with a battle cry.
class CutInManager : public SingletonGameObject<CutInManager> {
public:
    /// Shows the illustration for dt real seconds, or for one second if dt is 0. Replaces the current one.
    void ActivateCutIn(JobBaseType jobType, GenderType genderType, float dt);
    void DeactivateCutIn();
    void CreateUIResource(bool isBundle); // keeps the old panel if the template is missing

    Ref<SceneObject> container;
    Ref<Kit2dSprite> background;
    Ref<CustomTextMesh> speechText;
    Ref<Kit2dSpriteFromTexture> charIllust;

    void OnWake() override;

private:
    void ActivateCharIllust(JobBaseType jobType, GenderType genderType) const;
    void ActivateCutInBackground(JobBaseType jobType) const;
    Routine DeactivateCutInAfterSec(float durationTime);
    void ResetCashing();

    JobBaseType preJob{}; // the job that the panel currently shows
    GenderType preGender{};
    Routine deactivateRoutine;
};
