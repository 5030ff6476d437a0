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

/// The root component of a pet in the field. PetManager creates it from a template, and passes the model when it is
/// loaded.
class InitPet : public Component {
public:
    const std::shared_ptr<CharacterStateContainer> characterState = std::make_shared<CharacterStateContainer>();
    PetAssemblyData pet;                      // empty until the model is loaded
    const PetGameData* petBookData = nullptr; // null before Init
    Ref<PlayerCharacterInit> parentPlayer;
    int petPosition = 0;

    // These are set by the template.
    Ref<PetMovement> petMovement;
    Ref<PetAI> petAI;
    Ref<MonsterHealth> petHealth;
    Ref<PetAnimation> petAnimation;
    Ref<SceneObject> modelRoot, UIRoot, m_trSFXRoot; // m_trSFXRoot is for effects that don't turn with the model
    Ref<SceneObject> petEffect;                      // may be null
    float zPos = -3, zOffset = -0.1f;                // the pet's depth, and the offset for each further pet

    Signal<> OnPlayerAttackStart; // raised when the owner uses this pet's skill
    Signal<> OnPlayerEnterBattle, OnPlayerExitBattle;

    CharacterStateContainer& CharacterState() const { return *characterState; }
    /// `position` is 1 to 3, or 0 for another player's pet whose position the server hasn't sent.
    void Init(int position, const Ref<PlayerCharacterInit>& owner, const PetGameData& row);
    void ModelLoadCallback(const PetAssemblyData& model);
    void SetForwardSpeed(float speed) { petMovement->movementValues.baseForwardSpeed = speed; }
    void ResetMovement(); // moves the pet to its owner
    static bool Answers(int position, const PlayerAttackData& attack);

    // The pet's permanent effects. An entry is null if the model doesn't have the row's bone.

    std::vector<Ref<EffectPlayer>> m_EffectList;
    Ref<SceneObject> GetEffectRoot(eEffectGroupPositionType type) const;
    void InitEffectList(const PetGameData& row);
    void ChangeEffectList(int effectGroup); // adds effects; those that are already playing continue
    /// Does the same, but shows the group's first effect in a different place.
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
