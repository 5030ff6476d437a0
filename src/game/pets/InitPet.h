#pragma once
#include "game/pets/PetAssemblyData.h"
#include "game/pets/PetMovement.h"

#include <map>

class EffectPlayer;
class MonsterHealth;
class PetAI;
class PetAnimation;
enum class eEffectGroupCreateType : int;
enum class eEffectGroupPositionType : int;
enum class eEffectGroupRotateType : int;
struct EffectGroupData;
struct PetGameData;
struct PlayerAttackData;

/// The root of a pet in the field. PetManager makes it from a template, and gives it the model when that is loaded.
class InitPet : public Component {
public:
    const std::shared_ptr<CharacterStateContainer> characterState = std::make_shared<CharacterStateContainer>();
    PetAssemblyData pet;                      // empty until the model is there
    const PetGameData* petBookData = nullptr; // none before Init
    Ref<PlayerCharacterInit> parentPlayer;
    int petPosition = 0;

    // Set by the template.
    Ref<PetMovement> petMovement;
    Ref<PetAI> petAI;
    Ref<MonsterHealth> petHealth;
    Ref<PetAnimation> petAnimation;
    Ref<SceneObject> modelRoot, UIRoot, m_trSFXRoot; // the last holds the effects that don't turn with the model
    Ref<SceneObject> petEffect;                      // may be absent
    float zPos = -3, zOffset = -0.1f;                // its depth, and how that grows from pet to pet

    Signal<> OnPlayerAttackStart; // the owner uses this pet's skill
    Signal<> OnPlayerEnterBattle, OnPlayerExitBattle;

    CharacterStateContainer& CharacterState() const { return *characterState; }
    /// The position is 1 to 3; a pet that was just pushed has 0.
    void Init(int position, const Ref<PlayerCharacterInit>& owner, const PetGameData& row);
    void ModelLoadCallback(const PetAssemblyData& model);
    void SetForwardSpeed(float speed) { petMovement->movementValues.baseForwardSpeed = speed; }
    void ResetMovement(); // to where the owner is
    static bool Answers(int position, const PlayerAttackData& attack);

    // Its lasting effects. A slot stays empty where the model lacks the row's bone.

    std::vector<Ref<EffectPlayer>> m_EffectList;
    Ref<SceneObject> GetEffectRoot(eEffectGroupPositionType type) const;
    void InitEffectList(const PetGameData& row);
    void ChangeEffectList(int effectGroup); // what plays stays
    /// The same, with the group's first row shown elsewhere.
    void ChangeEffectList(int effectGroup, eEffectGroupCreateType create, eEffectGroupPositionType position,
                          eEffectGroupRotateType rotation);
    void RemoveEffectList();

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFixedStep() override;
    void OnFrame() override;
    void OnDestroy() override { RemoveEffectList(); }

private:
    void AddPlayerEvents();
    void PlayEffects(const std::vector<EffectGroupData>& rows);
    Ref<SceneObject> GetSkillEffectParentTrans(const EffectGroupData& row) const;

    std::map<eEffectGroupPositionType, Ref<SceneObject>> m_EffectTransDic;
};
