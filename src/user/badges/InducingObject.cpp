#include "user/badges/InducingObject.h"

#include "engine/Fields.h"
#include "engine/PerRun.h"
#include "engine/SceneObject.h"
#include "ground/core/PerHero.h"

#include <algorithm>
#include <set>

COMPONENT(InducingObject);

static constexpr auto None = E_SHORTCUT_ORDER_TYPE::NONE;
static PerRun<std::vector<Ref<InducingObject>>> objectList;

/// The active badges. Those of the account exist before a hero is chosen, and stay when the player changes heroes.
static std::set<E_SHORTCUT_ORDER_TYPE>& curInducingTypeSet(E_SHORTCUT_ORDER_TYPE type) {
    static PerAccount<std::set<E_SHORTCUT_ORDER_TYPE>> ofAccount;
    static PerHero<std::set<E_SHORTCUT_ORDER_TYPE>> ofHero;
    switch (type) {
        using enum E_SHORTCUT_ORDER_TYPE;
        case PET: case MAIL: case ACHIEVEMENT: case CONNECTREWARD: case RESTREWARD: case HOUSING: case DAILYMISSION:
        case PACKAGE: case GUIDE_ACHIEVEMENT: case EVENT: case GROUP_PURCHASE: case BEAUTY_SHOP: case CASH_SHOP:
            return ofAccount;
        default: return ofHero;
    }
}

void InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE type, bool on) {
    if (type == None) return;
    if (on) curInducingTypeSet(type).insert(type);
    else curInducingTypeSet(type).erase(type);
    for (const auto& badge : std::vector(*objectList))
        if (badge && !badge->isActivationForced) badge->React(type);
}

bool InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE type) { return curInducingTypeSet(type).contains(type); }

static bool Calls(E_SHORTCUT_ORDER_TYPE type) {
    return InducingObject::IsNowInducing(type) && !IsStillClosed(type);
}

void InducingObject::React(E_SHORTCUT_ORDER_TYPE type) {
    if (inducingType == None) Object().SetActive(DoesAnyListedCall());
    else if (inducingType == type) Object().SetActive(Calls(type));
}

bool InducingObject::DoesAnyListedCall() const { return std::ranges::any_of(inducingTypes, Calls); }

void InducingObject::SetInducingTypes(std::vector<E_SHORTCUT_ORDER_TYPE> types) {
    inducingTypes = std::move(types);
    if (isAdded && !isActivationForced) Object().SetActive(DoesAnyListedCall());
}

void InducingObject::ForceSetActive(bool value) {
    isActivationForced = true;
    Object().SetActive(value);
}

void InducingObject::NameFields(Fields& f) {
    f("inducingType", inducingType);
    f("inducingTypes", inducingTypes);
}

void InducingObject::OnStart() {
    isAdded = true;
    objectList->push_back(this);
    Refresh();
}

void InducingObject::RefreshAll() {
    for (const auto& badge : std::vector(*objectList))
        if (badge) badge->Refresh();
}

void InducingObject::Refresh() {
    if (!isActivationForced) React(inducingType);
}

void InducingObject::OnDestroy() { std::erase(*objectList, this); }
