#pragma once
#include "ground/ui/framework/manager/OrvaneUIManager.h"

/// Made when a notice begins to show. A window or question that opens after that comes first: until it has closed, the
/// notice hides and its time stands still. One that tells of a deed in an open window shows over it.
class Precedence {
public:
    bool IsLost() const { return OrvaneUIManager::Instance()->CountActiveUIItem() > windows; }

private:
    int windows = OrvaneUIManager::Instance()->CountActiveUIItem();
};
