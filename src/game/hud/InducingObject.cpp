#include "game/hud/InducingObject.h"

#include "engine/Fields.h"
#include "engine/PerRun.h"
#include "engine/SceneObject.h"

#include <algorithm>
#include <set>

COMPONENT(InducingObject);

static constexpr auto None = E_SHORTCUT_ORDER_TYPE::NONE;
static PerRun<std::vector<Ref<InducingObject>>> objectList;
static PerRun<std::set<E_SHORTCUT_ORDER_TYPE>> curInducingTypeSet;

void InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE type, bool on) {
    if (type == None) return;
    if (on) curInducingTypeSet->insert(type);
    else curInducingTypeSet->erase(type);
    for (const auto& badge : std::vector(*objectList))
        if (badge && !badge->isActivationForced) badge->React(type, on);
}

bool InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE type) { return curInducingTypeSet->contains(type); }

void InducingObject::React(E_SHORTCUT_ORDER_TYPE type, bool on) {
    if (inducingType == None) Object().SetActive(IsAnyListedRaised());
    else if (inducingType == type) Object().SetActive(on);
}

bool InducingObject::IsAnyListedRaised() const { return std::ranges::any_of(inducingTypes, IsNowInducing); }

void InducingObject::SetInducingTypes(std::vector<E_SHORTCUT_ORDER_TYPE> types) {
    inducingTypes = std::move(types);
    if (isAdded && !isActivationForced) Object().SetActive(IsAnyListedRaised());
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
    if (!isActivationForced) React(inducingType, IsNowInducing(inducingType));
}

void InducingObject::OnDestroy() { std::erase(*objectList, this); }
