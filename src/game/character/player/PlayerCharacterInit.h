#pragma once
#include "engine/WrapMode.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/CharacterStateContainer.h"
#include "game/character/player/IUpdate.h"

class AChargeSkillProcess;
class AutoPlay;
class ChangeFace;
class CharacterUI;
class MultiPlayerMovement;
class PlayerAnimation;
class PlayerBaseAttack;
class PlayerBaseMovement;
class PlayerBuff;
class PlayerEffect;
class PlayerFever;
class PlayerHPPotion;
class PlayerHealth;
class PlayerSocialMotion;
class PlayerSound;
class StageMapCamera;
class UnitInputManager;
enum class AnimationLayers : int;
enum class eAttackProtocolType : int;
struct CharacterAssemblyData;
struct PlayerAttackGroup;
struct SkillData;
struct SocialMotionData;

/// The root component of a player's character in the field: the hero or another player. It initialises the other
/// components, builds the model and updates it when the character's data changes. CharacterManager creates it from a
/// template.
class PlayerCharacterInit : public Component {
public:
    std::shared_ptr<UserCharacterData> userCharacterData;
    const std::shared_ptr<CharacterStateContainer> characterState = std::make_shared<CharacterStateContainer>();
    std::shared_ptr<CharacterAssemblyData> charAssemblyData;        // null until the first model is built
    std::shared_ptr<CharacterManager::ACharacterStats> playerStats; // null until Init has returned
    bool m_bIsPartyMember = false;
    bool m_bAlreadyCharacterCallBackCalled = false; // whether a model has been built
    Signal<> OnResumeCharacter;                     // raised after each build of the model

    Ref<PlayerBaseMovement> playerMovement;
    Ref<PlayerBaseAttack> playerAttack;
    Ref<::ChangeFace> playerFace;
    Ref<PlayerAnimation> playerAnimation;
    Ref<PlayerEffect> playerEffect;
    Ref<PlayerHealth> playerHealth;
    Ref<PlayerMulti> multiManager;
    Ref<PlayerFever> playerFever;
    Ref<PlayerBuff> playerBuff;
    Ref<PlayerSound> playerSound;
    Ref<PlayerSocialMotion> playerSocialMotion;
    Ref<CharacterUI> charUIManager;
    // modelRoot turns with the model; uiRoot has the shadow and the effects
    Ref<SceneObject> modelRoot, uiRoot;
    // Only for the hero.
    Ref<UnitInputManager> playerInput;
    Ref<PlayerHPPotion> hpPotion;
    Ref<AutoPlay> playerAI;
    // Only for other players.
    Ref<MultiPlayerMovement> multiPlayerMovement;

    CharacterStateContainer& CharacterState() const { return *characterState; }
    const std::shared_ptr<UserCharacterData>& CurrentCharacterData() const { return userCharacterData; }
    Ref<SceneObject> CurrentModel() const; // null while a model is being built
    bool IsPlayer() const { return characterState->faction == Faction::Player; }
    bool IsProposable() const;

    /// The hero's model is always built synchronously.
    void Init(std::shared_ptr<UserCharacterData> ucd, bool asyncOperation);
    void SetupStats(std::shared_ptr<CharacterManager::ACharacterStats> stats) { playerStats = std::move(stats); }
    void SetCharActive(bool isActiveVisible); // shows or hides the model, the shadow and the name plate
    void HandleOnStartGame();
    void RefreshState();

    // Speeds, in world units per second.

    void SetMoveForwardSpeed(float baseForwardSpeed, bool withPets);
    void SetAnimationSpeed(float aniSpeed, bool withPets);
    void SetManualForwardSpeed(bool withPets);
    void SetAutoForwardSpeed(bool withPets);
    /// Sets the speed for auto play or for manual control, depending on whether auto play is on.
    void SetCurrentForwardSpeed(bool withPets);

    // The camera. If the player allows it, it shakes with the hero's arm in battle.

    Ref<SceneObject> cameraFollowTrans(); // also sets the camera's offset
    float curCameraOffsetY() const;
    void ReCalculateCam();

    // Applying changes of the data (PlayerCharacterLook.cpp).

    void ChangeEvent(CharacterChangeEventType type);
    static int ConvertEventTypeToChannel(CharacterChangeEventType type);
    void ChangeWeapon();
    void ChangeCostume(); // rebuilds the model
    void ChangeCostumeHelmet();
    void ChangeFace();
    void ChangePet();
    void ChangeJobSkill() { SetJobSkillAttack(); }
    void JobChange();
    /// For attacks that are shown with another weapon than the equipped one.
    void RequestFakeWeapons(WeaponType weaponType, int CustomWeaponId);
    void RemoveFakeWeapons();

    // The available attacks (PlayerCharacterAttacks.cpp). An attack whose data is missing is null.

    using Attack = std::shared_ptr<PlayerAttackGroup>;
    Attack jumpAttack;
    std::vector<Attack> basicCombos;
    std::vector<Attack> jobSkills, petSkills; // three slots each, only for the hero

    void SetPlayerAttack(); // updates all attacks in this section
    void SetBasicAttack();
    void SetJobChargeSkill();
    void SetJobSkillAttack();
    void SetPetSkillAttack();
    void SetAttackEnhance();
    static Attack GetAttackGroup(eAttackProtocolType type, int skillId);
    static Attack GetAttackGroup(eAttackProtocolType type, const SkillData* skillData);
    static std::vector<Attack> GetAttackGroupList(eAttackProtocolType type,
                                                  const std::vector<const SkillData*>& skills);

    // Adding animations to the model (PlayerCharacterClips.cpp). Existing ones aren't replaced.

    void SetAnimation(const std::string& clipName, std::string_view subBundleName, AnimationLayers layer,
                      WrapMode wrapMode);
    void SetAnimations();
    void SetWeaponAnimations();
    void SetJobSkillAnimations();
    void SetPetSkillAnimations();
    void SetSocialMotion(const SocialMotionData& data);

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnFixedStep() override;
    void OnFrame() override;

private:
    void AddUserCharacterDataEvents();
    void RemoveUserCharacterDataEvents();
    void CreateCharacter(bool asyncOperation);
    void CharacterCallBack(std::shared_ptr<CharacterAssemblyData> cad);
    void InitAnimationEventListners();
    void CreateCompanions();
    void CreateCostumeEffect();
    void SetupCamera();
    void BuildUpdateLists();
    void SetForwardSpeed(float speed, bool withPets);
    bool ShakesCamera() const;
    std::shared_ptr<AChargeSkillProcess> MakeChargeSkill(const std::vector<const SkillData*>& chargeList);
    void SetAttackAnimations(const std::vector<Attack>& attacks, std::string_view subBundleName);
    void SetChargeAnimations(const AChargeSkillProcess& charge);

    bool isInitialized = false, isAutoPlaying = false;
    Ref<SceneObject> shadowGO, fieldPlayerUIGO, costumeEffect, cameraFollowTransOnFight;
    Ref<StageMapCamera> stageMapCamera;
    std::vector<Ref<IFixedUpdate>> fixedUpdates;
    std::vector<Ref<IUpdate>> updates;
};
