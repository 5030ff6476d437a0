#pragma once
#include "engine/Component.h"
#include "engine/SceneObject.h"
#include "engine/WrapMode.h"
#include "ground/core/ValueSets.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"

enum class AnimationLayers : int;
struct CharacterAssemblyData;

/// A figure controlled by a script: the groom's or the bride's stand-in during the ceremony. Its position is that of
/// its object.
///     dummy->StartRegist(); // records the following actions ...
///     dummy->PlayAnimation(CharModelControl::Run, false), dummy->GoToPosWithSpeed(altar, true);
///     dummy->EndRegist();   // ... and now performs them one after another
class CharModelControl : public Component {
public:
    enum AnimationType : int { Idle_L = 0, Idle_R = 1, Run = 2 };

    /// Call this once, before all other functions.
    void Init(std::shared_ptr<CharacterAssemblyData> assembly, GenderType gender, JobBaseType job, WeaponType weapon);
    void SetActive(bool on); // only changes the visibility; actions continue

    void StartRegist();
    void EndRegist();
    void StopRegistered(); // stops recorded actions; the figure stays where it is

    /// Does nothing if the clip is already loaded.
    void LoadAnimation(const std::string& clipName, std::string_view subBundleName, AnimationLayers layer,
                       WrapMode wrapMode);
    void PlayAnimation(AnimationType type, bool doCrossFade);
    void PlayAnimation(const std::string& clipName, bool doCrossFade);

    Vector3 CurPosition() const { return Object().LocalPosition(); }
    void SetPos(Vector3 position) { Object().SetLocalPosition(position); }
    /// `ignoreZ`: the duration doesn't depend on the distance in z.
    void GoToPosWithSpeed(Vector3 destination, bool ignoreZ);
    void ViewDirection(Vector3 direction, float rotatingTime);
    void ViewIdleDirection(bool left, float rotatingTime); // faces the camera, turned slightly to that side

private:
    void LoadClips(GenderType gender, JobBaseType job, WeaponType weapon);
    void LoadAttackClip(int skillId);
    void Do(std::shared_ptr<Process> step); // starts the action immediately, or records it

    std::shared_ptr<CharacterAssemblyData> assemblyData;
    Ref<SceneObject> viewObj, model;
    std::string runClipName;
    ProcessExecuter registered{this}, direct{this};
    bool doesRegister = false;
};
