#pragma once
#include "ground/core/Singleton.h"

class CustomTextMesh;
class Kit2dSprite;
class Kit2dSpriteFromTexture;
enum class GenderType : int;
enum class JobBaseType : int;

/// Shows, for a moment, a job's illustration with a battle cry.
class CutInManager : public SingletonGameObject<CutInManager> {
public:
    /// For dt real seconds, or for one if dt is none. It takes the place of one that shows.
    void ActivateCutIn(JobBaseType jobType, GenderType genderType, float dt);
    void DeactivateCutIn();
    void CreateUIResource(bool isBundle); // without the template the old panel stays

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

    JobBaseType preJob{}; // what the panel is set up for
    GenderType preGender{};
    Routine deactivateRoutine;
};
