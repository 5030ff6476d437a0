#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/animation/PlayerAnimation.h"
#include "game/character/model/components/ChangeFace.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSound.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/effects/EffectManager.h"
#include "game/skills/SkillTreeManager.h"
#include "user/account/AccountDataManager.h"
#include "user/pets/AccountPetInfo.h"

namespace {

using Root = PlayerCharacterInit;
using Generator = CharacterGenerator;
using enum CharacterChangeEventType;

void DyeHair(const UserCharacterData& data, const Generator::Build& build) { Generator::SetHairColor(data, build); }

/// Changes that are handled in the same way. The index of a row is its channel: if several changes of a channel come in
/// one batch, only the first is reported.
struct Channel {
    std::vector<CharacterChangeEventType> changes;
    void (Root::*rebuild)() = nullptr;
    void (*dye)(const UserCharacterData&, const Generator::Build&) = nullptr;
};
const Channel channels[] = {
    {{FirstWeapon, FirstWeaponGrind, SecondWeapon, SecondWeaponGrind, CostumeWeapon, ACostumeWeapon},
     &Root::ChangeWeapon},
    {{Face}, &Root::ChangeFace},
    {{CostumeHelmet, ACostumeHelmet}, &Root::ChangeCostumeHelmet},
    {{Hair, CostumeCape, CostumeUpperBody, CostumeLowerBody, ACostumeCape, ACostumeUpperBody, ACostumeLowerBody},
     &Root::ChangeCostume},
    {{HairColor}, nullptr, DyeHair},
    {{CostumeHelmetColor}, nullptr, Generator::SetHelmetCostumeColor},
    {{CostumeCapeColor}, nullptr, Generator::SetCloakCostumeColor},
    {{CostumeUpperBodyColor}, nullptr, Generator::SetUpperCostumeColor},
    {{CostumeLowerBodyColor}, nullptr, Generator::SetLowerCostumeColor},
    {{CostumeWeaponColor}, nullptr, Generator::SetWeaponCostumeColor},
    {{ACostumeHelmetColor}, nullptr, Generator::SetAppearHelmetCostumeColor},
    {{ACostumeUpperBodyColor}, nullptr, Generator::SetAppearUpperCostumeColor},
    {{ACostumeLowerBodyColor}, nullptr, Generator::SetAppearLowerCostumeColor},
    {{ACostumeCapeColor}, nullptr, Generator::SetAppearCloakCostumeColor},
    {{ACostumeWeaponColor}, nullptr, Generator::SetAppearWeaponCostumeColor},
};

int FakeWeaponOf(WeaponType type) {
    if (type == WeaponType::None) return 0;
    const bool known = type >= WeaponType::OHS && type <= WeaponType::Gun;
    return static_cast<int>(known ? type : WeaponType::OHS) * 1000 + 1;
}

} // namespace

void PlayerCharacterInit::AddUserCharacterDataEvents() {
    UserCharacterData& data = *userCharacterData;
    data.OnChangeEquipment.Add(this, &Root::ChangeEvent);
    data.ConvertEventTypeToChannel.Add(
        this, [](CharacterChangeEventType type, int& channel) { channel = ConvertEventTypeToChannel(type); });
    data.OnJobAdvance.Add(this, &Root::JobChange);
    data.OnGainJobLevel.Add(this, &Root::SetAttackEnhance);
    if (IsPlayer()) {
        AccountDataManager::Instance()->AccountPet().OnPetSkillLevelUp.Add(this, &Root::ChangePet);
        Skills().OnChangeEquiped.Add(this, &Root::ChangeJobSkill);
        const auto setAuto = [this](bool on) {
            isAutoPlaying = on;
            SetCurrentForwardSpeed(true);
        };
        playerAI->OnAutoStart.Add(this, [=](AUTO_TYPE) { setAuto(true); });
        playerAI->OnAutoEnd.Add(this, [=] { setAuto(false); });
    }
    playerSound->AddUserCharacterDataEvents(data);
}

// Only needed to bind other data: when this object is destroyed, its handlers are removed automatically.
void PlayerCharacterInit::RemoveUserCharacterDataEvents() {
    UserCharacterData& data = *userCharacterData;
    std::vector<SignalCore*> events{&data.OnChangeEquipment, &data.ConvertEventTypeToChannel, &data.OnJobAdvance,
                                    &data.OnGainJobLevel};
    if (IsPlayer())
        events.insert(events.end(), {&AccountDataManager::Instance()->AccountPet().OnPetSkillLevelUp,
                                     &Skills().OnChangeEquiped, &playerAI->OnAutoStart, &playerAI->OnAutoEnd});
    for (SignalCore* event : events) event->RemoveOwner(this);
    playerSound->RemoveUserCharacterDataEvents(data);
}

int PlayerCharacterInit::ConvertEventTypeToChannel(CharacterChangeEventType type) {
    for (int i = 0; i < std::ssize(channels); i++)
        if (std::ranges::count(channels[i].changes, type)) return i;
    return -1;
}

void PlayerCharacterInit::ChangeEvent(CharacterChangeEventType type) {
    const int channel = ConvertEventTypeToChannel(type);
    if (channel < 0) return;
    const Channel& remedy = channels[channel];
    if (remedy.rebuild) (this->*remedy.rebuild)();
    else if (CurrentModel()) remedy.dye(*userCharacterData, charAssemblyData);
    // The model that is being built may already have its old part, so start again.
    if (!CurrentModel() && remedy.rebuild != &Root::ChangeCostume) ChangeCostume();
}

void PlayerCharacterInit::ChangeWeapon() {
    const UserCharacterData& data = *userCharacterData;
    playerHealth->weapon = data.primaryWeaponType;
    if (CurrentModel()) {
        Generator::AddWeapon(charAssemblyData, data.primaryWeaponType, data.PrimaryWeapon(), data.SecondaryWeapon(),
                             data.Costume_WeaponID());
        Generator::SetWeaponCostumeColor(data, charAssemblyData);
        SetBasicAttack();
        SetJobChargeSkill();
        EffectManager::Instance()->InitWeapon(*charAssemblyData, data);
        SetAnimations();
        playerAnimation->SetAnimations();
    }
    playerSound->SetSFX(data);
    RefreshState();
}

void PlayerCharacterInit::ChangeCostume() {
    const std::vector<int> coolTimes = IsPlayer() ? playerAttack->GetSkillCoolTimes() : std::vector<int>();
    CreateCharacter(true);
    for (int i = 0; i < std::ssize(coolTimes); i++) playerAttack->SetCooltime(i, coolTimes[i]);
}

void PlayerCharacterInit::ChangeCostumeHelmet() {
    if (!CurrentModel()) return;
    const UserCharacterData& data = *userCharacterData;
    Generator::AddHelmet(charAssemblyData, data.Costume_HelmetID(), data.Job(), data.Gender);
    Generator::SetHelmetCostumeColor(data, charAssemblyData);
}

void PlayerCharacterInit::ChangeFace() {
    if (!CurrentModel()) return;
    Generator::SetFace(charAssemblyData, userCharacterData->FaceID());
    playerFace->ResetExpression();
}

void PlayerCharacterInit::ChangePet() {
    SetPetSkillAttack();
    SetCurrentForwardSpeed(true);
}

void PlayerCharacterInit::JobChange() {
    SetPlayerAttack();
    SetAnimations();
}

void PlayerCharacterInit::RequestFakeWeapons(WeaponType weaponType, int CustomWeaponId) {
    if (!CurrentModel() || (CustomWeaponId == 0 && weaponType == playerHealth->weapon)) return;
    const int id = CustomWeaponId ? CustomWeaponId : FakeWeaponOf(weaponType);
    Generator::AddFakeWeapon(charAssemblyData, weaponType, id, 0);
    playerAnimation->ShowWeapons(false);
}

void PlayerCharacterInit::RemoveFakeWeapons() {
    if (!CurrentModel()) return;
    Destroy(std::exchange(charAssemblyData->fakePrimaryWeapon, nullptr));
    Destroy(std::exchange(charAssemblyData->fakeSecondaryWeapon, nullptr));
    playerAnimation->ShowWeapons(true);
}
