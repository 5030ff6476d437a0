/*
 * Remembers which menu entries have something new, in one set that all callers share. Inducing
 * changes the set and IsInducing reads it.
 */
#include "hud/InducingObject.h"

#include "engine/Pending.h"
#include "engine/PerRun.h"

#include <set>

static PerRun<std::set<E_SHORTCUT_ORDER_TYPE>> curInducingTypeSet;

void InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE type, bool on) {
    if (type == E_SHORTCUT_ORDER_TYPE::NONE) return;
    // A set holds each type once, so a single stop ends any number of starts.
    if (on) curInducingTypeSet->insert(type);
    else curInducingTypeSet->erase(type);
    PENDING("showing badges");
}

bool InducingObject::IsInducing(E_SHORTCUT_ORDER_TYPE type) { return curInducingTypeSet->contains(type); }
