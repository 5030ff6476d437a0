/*
 * Manages a few pet copies for a test scene, driven by the actions registered in NameFields. The
 * copies are made on the first call of SetPetState with a player present, and later calls only
 * switch and place them. ClearPets destroys them, after which the next call makes new ones.
 */
#include "devtools/samples/SamplePetManager.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/movement/ACharacterMovement.h"
#include "ground/core/Debugs.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

COMPONENT(SamplePetManager);

static constexpr int Count = 3;
static constexpr float Depth = -3;

static PerRun<Ref<SamplePetManager>> petManager;
Ref<SamplePetManager> SamplePetManager::Instance() { return *petManager; }
void SamplePetManager::OnWake() { *petManager = this; }

void SamplePetManager::NameFields(Fields& f) {
    f("petBase", petBase);
    f.Action("ShowPets", &SamplePetManager::ShowPets);
    f.Action("HidePets", &SamplePetManager::HidePets);
    f.Action("ClearPets", &SamplePetManager::ClearPets);
    f.Action("LoadModels", &SamplePetManager::LoadModels);
}

void SamplePetManager::Init() {
    for (const auto& each : AccountDataManager::Instance()->AccountPet().CurrentUserPetEquipDataList()) {
        Debugs::Log(each->m_nId);
        // The result isn't kept, and the same key is requested for each equipped pet; only the
        // logged ID differs.
        BundlePatchManager::Instance()->ResourcesLoadByKey<SceneObject>(0, "001");
    }
}

// The argument is unused: the copies are created with this manager's own object. Clearing the list
// doesn't destroy copies it held, so call ClearPets first if there are any.
void SamplePetManager::Init(const Ref<SceneObject>&) {
    petList.clear();
    for (int i = 0; i < Count; i++) petList.push_back(Instantiate(petBase, &Object()));
}

void SamplePetManager::SetPetState(bool state) {
    const auto player = OwnCharacter();
    // This also happens when hiding, in which case the new copies are switched off right away.
    if (petList.empty() && player) Instance()->Init(&player->Object());
    for (const auto& pet : petList) {
        pet->SetActive(state);
        // Hidden pets aren't moved; they are placed again when shown.
        if (!state) continue;
        const Vector3 at = player->Object().Position();
        // Takes the player's x and y but a fixed depth: a player at (12, 7, 0) puts each pet at
        // (12, 7, -3).
        pet->Get<ACharacterMovement>()->Init({at.x, at.y, Depth});
    }
}

void SamplePetManager::ClearPets() {
    for (auto pet = petList.rbegin(); pet != petList.rend(); ++pet) Destroy(*pet);
    // The empty list is what tells SetPetState to make new copies.
    petList.clear();
}
