#pragma once
#include "engine/WrapMode.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/FaceType.h"
#include "game/effects/ParticleHandle.h"
#include "user/character/CharacterLook.h"

#include <optional>

class EffectPlayer;
enum class eEffectGroupPositionType : int;
struct EffectGroupData;
struct SocialMotionData;

/// A character's model inside a window. Unlike in the field, its parts stay separate, so that each can be replaced,
/// dyed or stencilled.
///     model = CharacterGenerator::CreateUICharacter(character, anchor, {}, 30);
///     model->AddChangeEvent(); // follows changes of the character's appearance from now on
class UICharacterBuildData : public Mortal {
public:
    static constexpr char stencilShaderPrefix[] = "Orvane/Stencil/", stencilProp[] = "_Stencil";
    static constexpr int StencilValue = 1;
    static constexpr char IdleAnimationKey[] = "Idle";

    struct BodyPartInfo {
        enum class PartType : int { Head = 0, Hair = 1, Helmet = 2, Upper = 3, Lower = 4, Cape = 5, Weapon = 6 };
        static constexpr char dyeableShader[] = "Orvane/BasicOutline", dyeableShader2[] = "Unlit/ColorizeAlpha2";
        static BodyPartInfo GetPartsInfo(Ref<SceneObject> part, PartType type);

        PartType Type{};
        Ref<SceneObject> Part;
        Ref<Animation> AnimationComp;
        Ref<::AnimationHit> AnimationHit;
        std::vector<std::pair<std::shared_ptr<Material>, ColorSaverData>> dyeableMaterialList;
        Materials undyeableMaterialList, materialList;
        std::vector<ParticleHandle> particleHandleList;
    };
    using Slot = std::optional<BodyPartInfo>;

    /// Throws if there is no idle clip.
    UICharacterBuildData(std::shared_ptr<UserCharacterData> dat, float uiCharScale);

    Ref<SceneObject> characterModel; // the root; must be destroyed by the code that shows the model
    std::shared_ptr<UserCharacterData> m_UCD;
    float charUIScale;
    Slot upperBodyPart, lowerBodyPart, hairPart, headPart, helmetPart, capePart, primaryWeaponPart, secondaryWeaponPart;
    FaceTextures faces;

    // Parts (UICharacterBuildData.cpp). Each setter rebuilds its part from the character's data.

    void SetUpperBody();
    void SetLowerBody();
    void SetHair();
    void SetHelmet();
    void SetCape();
    void MakeHead();
    void SetFace();
    void SetWeapon();

    void ShowWeapon(bool show);
    bool hideWeapenForSocial() const { return isHideBySocial; }
    // hides the weapons during a social motion; false restores their previous state
    void SetHideWeapenForSocial(bool hide);
    void ResizeCharacterModel(float size) { ResizeCharacterModel(size, size, size); }
    void ResizeCharacterModel(float x, float y, float z);

    void AddChangeEvent();
    void RemoveChangeEvent();
    void ChangeEvent(CharacterChangeEventType type);
    static int ConvertEventTypeToChannel(CharacterChangeEventType type);

    void OnDestroy();

    // Dyes and stencil (PreviewDyes.cpp).

    void ChangeColorOfParts(const Slot& part, int colorID);
    /// If true, everything except the weapons is only drawn where a stencil mask has written StencilValue.
    void SetUseStencil(bool value);

    // Motions and expressions (PreviewMotions.cpp). All clips share one layer, so a new one replaces the current one.

    void PlayAnimation(const std::string& name, float time, WrapMode wrapMode);
    /// Returns the clip's length, but at least 0.1, or 0 if the clip doesn't exist.
    float CrossFade(const std::string& name, float fadeLength, bool loop);
    bool IsPlayingAnim() const;

    // If `motion` is null, these return to the idle clip.
    void PlaySocialAnimation(const SocialMotionData* motion, float time, WrapMode wrapMode, bool stencil);
    void PlaySocialAnimationCrossFade(const SocialMotionData* motion, float fadeLength, bool loop, bool stencil);
    // If loopTime is 0 or more, the effects restart at that interval.
    void PlaySocialMotionEffect(const SocialMotionData* motion, bool stencil, float loopTime);
    void PlaySocialMotionEffect(int effectGroupID, bool stencil, float loopTime);
    void ClearSocialMotionEffect();

    bool CanUpdate() const { return faceMat != nullptr; } // true after the first social motion was played
    void ResetExpression() { ForceSetExpression(FaceType::Normal); }
    void ForceSetExpression(FaceType type);

private:
    using PartType = BodyPartInfo::PartType;
    std::vector<BodyPartInfo*> BodyParts();
    bool BuildPart(Slot& slot, PartType type, Ref<SceneObject> original, const char* bone, int colorID);
    void AddIdle(const Slot& part);
    void RemoveParts(Slot& part);
    void SetScaleOfParticles(BodyPartInfo& part);
    static void ShowFace(Material& material, const std::shared_ptr<Texture>& face);
    bool HasWing() const;
    void SetChannel(CharacterChangeEventType type, int& channel) { channel = ConvertEventTypeToChannel(type); }

    void ToggleStencilling(const Materials& materials);
    const Shader* GetShader(const std::string& name);

    std::vector<Ref<Animation>> AnimatedParts() const;
    void OnMotionStarted(const std::string& name);
    void InitAnimationEventListners();
    void SettingEffectTransDic();
    Ref<SceneObject> GetSkillEffectTrans(const EffectGroupData& entry);
    void AddEffect(const EffectGroupData& entry, Ref<SceneObject> point, bool stencil);
    Routine LoopEffectList(float length);

    std::map<std::string, const Shader*> shaderDic;
    bool useStencil = false;
    float outlineWidth = 0.2f;
    std::shared_ptr<AnimationClip> idleAnimation;
    bool isHideBySocial = false, activeWeaponSetting = false;
    std::vector<Ref<EffectPlayer>> m_EffectList;
    std::map<eEffectGroupPositionType, Ref<SceneObject>> m_EffectTransDic;
    std::shared_ptr<Material> faceMat;
    Routine loopCor;
};
