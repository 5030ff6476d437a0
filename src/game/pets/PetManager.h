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

/// The pets in the field: those of the own character, which the account knows, and those that other players show. All
/// follow their owners by themselves. A character's pets end with its object.
class PetManager : public SingletonGameObject<PetManager> {
public:
    using Pets = std::vector<Ref<InitPet>>;

    static bool showPet();     // whether other players' pets show in the current scene
    Signal<> OnChangeEquipPet; // the own pets are others than before
    Signal<> OnPetStatusChange;

    // The own pets.

    const Pets& OwnPets() const { return petList; }
    void Init(const Ref<PlayerCharacterInit>& player); // makes them anew
    void ChangeEquipPet();
    void ClearPets();
    /// The position is 1 to 3.
    void LevelUp(int position, int petId, int newLevel);
    /// Another effect group in place of what they show.
    void InitAllPetEffectByGroupId(int effectGroup);
    void InitAllPetEffectByGroupId(int effectGroup, eEffectGroupCreateType create, eEffectGroupPositionType position,
                                   eEffectGroupRotateType rotation);

    // Those of others.

    const Pets& PetsOf(int cid) const;
    /// Makes them anew. Their models may come over the next frames.
    void AddPlayerMultiPet(const std::shared_ptr<UserCharacterData>& owner, bool async);
    void RemovePetGameObject(int cid);
    void OnRemoveUserPetEquipData(int cid) { RemovePetGameObject(cid); }

    // All.

    void SetPetState(bool shown); // when shown, they stand at their owners again
    void TogglePets() { SetPetState(true); }
    void SetForwardSpeed(float speed, bool isPlayer, int cid);
    void SetAnimationSpeed(float speed, bool isPlayer, int cid);

    // Models for windows (PetPreviews.cpp): they idle in front of the holder, and the caller destroys them.

    // The turn is in degrees. Absent where there is no model.

    static Ref<SceneObject> loadPetPrefabOnUI(int petId, Ref<SceneObject> holder, Vector3 scale, float turn);
    static Ref<SceneObject> ShowInSlot(int petId, Ref<SceneObject> holder,
                                       float turn); // the first kind for one without a model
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
    std::map<int, Routine> petBuildDictionary; // those of others that are still to be made
};
