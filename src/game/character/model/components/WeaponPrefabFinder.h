#pragma once
#include "engine/SceneObject.h"

/// Settings that artists use to search weapon templates. The game never reads them.
class WeaponPrefabFinder : public Component {
public:
    std::string weaponName;
    std::vector<Ref<SceneObject>> weaponList;
    Ref<SceneObject> weapon;
    bool allCheck = false, allClear = false;
    std::vector<unsigned char> weaponType; // a bit for each weapon type
    bool dagger = false, knuckle = false, onehandsword = false, club = false, spear = false, twohandsword = false,
         doubleblades = false, staff = false, guitar = false, bow = false, crossbow = false, gun = false,
         shield = false, orbs = false;
    std::vector<std::string> weaponTypeName;

    void NameFields(Fields& f) override;
};
