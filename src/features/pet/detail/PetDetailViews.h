#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

#include <memory>

class UserPetData;

// The pet views of the item detail panel, a tab each.

class Pet_Detail_Info : public Component {
public:
    void Show(std::shared_ptr<UserPetData> pet) { PENDING("the details of pets"); }
};

class Pet_Detail_EquipWeapon : public Component {
public:
    void Show(std::shared_ptr<UserPetData> pet, bool enableEquip) { PENDING("the weapons of pets"); }
    void Release() {}
};

class Pet_Detail_Attribute : public Component {
public:
    void Show(std::shared_ptr<UserPetData> pet) { PENDING("the attributes of pets"); }
};

class Pet_Detail_Combo : public Component {
public:
    void Show(std::shared_ptr<UserPetData> pet) { PENDING("the combos of pets"); }
    void Release() {}
};

/// No tab opens it yet.
class Pet_Detail_Set : public Component {
public:
    void Release() {}
};
