/*
 * Registers the search settings under fixed names and does nothing else with them. The names are
 * separate strings, so renaming a member leaves its field name as it was. Only weapon is
 * registered through Optional.
 */
#include "game/character/model/components/WeaponPrefabFinder.h"

#include "engine/Fields.h"

COMPONENT(WeaponPrefabFinder);

void WeaponPrefabFinder::NameFields(Fields& f) {
    f("weaponName", weaponName);
    f("weaponList", weaponList);
    f.Optional("weapon", weapon);
    f("allCheck", allCheck);
    f("allClear", allClear);
    f("weaponType", weaponType);
    f("weaponTypeName", weaponTypeName);
    f("dagger", dagger);
    f("knuckle", knuckle);
    f("onehandsword", onehandsword);
    f("club", club);
    f("spear", spear);
    f("twohandsword", twohandsword);
    f("doubleblades", doubleblades);
    f("staff", staff);
    f("guitar", guitar);
    f("bow", bow);
    f("crossbow", crossbow);
    f("gun", gun);
    f("shield", shield);
    f("orbs", orbs);
}
