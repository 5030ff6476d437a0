#pragma once
#include "engine/Component.h"
#include "engine/SceneObject.h"
#include "engine/WrapMode.h"
#include "ground/core/ValueSets.h"
#include "ground/ui/framework/steps/ProcessExecuter.h"

enum class AnimationLayers : int;
struct CharacterAssemblyData;

/// A figure that acts by a script: the groom's or the bride's double in the ceremony. Its object is where it stands.
///     dummy->StartRegist(); // from here on it takes notes ...
///     dummy->PlayAnimation(CharModelControl::Run, false), dummy->GoToPosWithSpeed(altar, true);
///     dummy->EndRegist();   // ... and now does it all, one after the other
class CharModelControl : public Component {
public:
    enum AnimationType : int { Idle_L = 0, Idle_R = 1, Run = 2 };

    /// Once, before anything else.
    void Init(std::shared_ptr<CharacterAssemblyData> assembly, GenderType gender, JobBaseType job, WeaponType weapon);
    void SetActive(bool on); // whether it is seen; it goes on acting

    void StartRegist();
    void EndRegist();
    void StopRegistered(); // it stays where it is

    /// A clip that it has already stays as it is.
    void LoadAnimation(const std::string& clipName, std::string_view subBundleName, AnimationLayers layer,
                       WrapMode wrapMode);
    void PlayAnimation(AnimationType type, bool doCrossFade);
    void PlayAnimation(const std::string& clipName, bool doCrossFade);

    Vector3 CurPosition() const { return Object().LocalPosition(); }
    void SetPos(Vector3 position) { Object().SetLocalPosition(position); }
    /// `ignoreZ` leaves the depth out of the time that it takes.
    void GoToPosWithSpeed(Vector3 destination, bool ignoreZ);
    void ViewDirection(Vector3 direction, float rotatingTime);
    void ViewIdleDirection(bool left, float rotatingTime); // towards the viewer, turned to that side

private:
    void LoadClips(GenderType gender, JobBaseType job, WeaponType weapon);
    void LoadAttackClip(int skillId);
    void Do(std::shared_ptr<Process> step); // now, or once the notes are played

    std::shared_ptr<CharacterAssemblyData> assemblyData;
    Ref<SceneObject> viewObj, model;
    std::string runClipName;
    ProcessExecuter registered{this}, direct{this};
    bool doesRegister = false;
};
