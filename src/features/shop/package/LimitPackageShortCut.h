#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"
#include "engine/Pending.h"

#include <set>

/// The button over the field that leads to packages on offer for a limited time.
class LimitPackageShortCut : public Component {
public:
    void SetTimeOut(const std::set<DateTime>& times) { PENDING("the shortcut to limited packages"); }
};
