#pragma once
#include "engine/Ref.h"

/// While this object exists, the owner can edit the house: the HUD is hidden, NPCs can't be tapped, and pets stand
/// still. The destructor restores everything, however the window was closed. Each editing window has one as a member.
class HousingEditing : public Mortal {
public:
    HousingEditing();
    ~HousingEditing();
    HousingEditing(const HousingEditing&) = delete;
};
