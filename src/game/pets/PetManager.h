#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "ground/core/Singleton.h"

#include <map>
#include <memory>

class InitPet;
class PlayerCharacterInit;
class UserCharacterData;
enum class eEffectGroupCreateType : int;
enum class eEffectGroupPositionType : int;
enum class eEffectGroupRotateType : int;
struct PetGameData;

/// The pets in the field: those of the hero, which are stored in the account, and those of other players. They follow
/// their owners automatically, and are removed with their owner's character.
class PetManager : public SingletonGameObject<PetManager> {
public:
    using Pets = std::vector<Ref<InitPet>>;

    static bool showPet();     // whether to show other players' pets in the current scene
    Signal<> OnChangeEquipPet; // the hero has different pets now
    Signal<> OnPetStatusChange;

    // The hero's pets.

    const Pets& OwnPets() const { return petList; }
    void Init(const Ref<PlayerCharacterInit>& player); // removes the hero's pets and creates them again
    void ChangeEquipPet();
    void ClearPets();
    /// `position` is 1 to 3.
    void LevelUp(int position, int petId, int newLevel);
    /// Replaces the current effects of all the hero's pets with another effect group.
    void InitAllPetEffectByGroupId(int effectGroup);
    void InitAllPetEffectByGroupId(int effectGroup, eEffectGroupCreateType create, eEffectGroupPositionType position,
                                   eEffectGroupRotateType rotation);

    // Other players' pets.

    const Pets& PetsOf(int cid) const;
    /// Removes the owner's pets and creates them again. With `async`, their models may be loaded over the next frames.
    void AddPlayerMultiPet(const std::shared_ptr<UserCharacterData>& owner, bool async);
    void RemovePetGameObject(int cid);
    void OnRemoveUserPetEquipData(int cid) { RemovePetGameObject(cid); }

    // All pets.

    void SetPetState(bool shown); // shows or hides all pets; if shown, also moves them to their owners
    void TogglePets() { SetPetState(true); }
    void SetForwardSpeed(float speed, bool isPlayer, int cid);
    void SetAnimationSpeed(float speed, bool isPlayer, int cid);

    // Models for windows (PetPreviews.cpp). They play their idle clip in front of the holder; the caller must destroy
    // them.

    // `turn` is in degrees. These return null if there is no model.

    static Ref<SceneObject> loadPetPrefabOnUI(int petId, Ref<SceneObject> holder, Vector3 scale, float turn);
    static Ref<SceneObject> ShowInSlot(int petId, Ref<SceneObject> holder,
                                       float turn); // if this pet has no model, uses that of the first kind of pet
    static Ref<SceneObject> loadMonsterPrefabOnUI(int monsterId, Ref<SceneObject> holder, Vector3 scale, float turn);

    void OnWake() override;
    void OnStart() override;

private:
    static Ref<InitPet> Make(int position, const Ref<PlayerCharacterInit>& owner, const PetGameData& row);
    static void LoadModel(const Ref<InitPet>& pet);
    Routine MakeLater(std::shared_ptr<UserCharacterData> owner);
    const Pets& Of(bool isPlayer, int cid) const { return isPlayer ? petList : PetsOf(cid); }

    Pets petList;
    std::map<int, Pets> playerPetsTranDic;
    std::map<int, Routine> petBuildDictionary; // other players' pets that are still being created
};
