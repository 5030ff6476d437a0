#pragma once
#include "engine/Ref.h"

/// The house while its owner arranges it: the field's display and buttons are away, NPCs can't be touched, pets stand
/// still. All of it comes back when this object goes, however the window ends. A member of each editing window.
class HousingEditing : public Mortal {
public:
    HousingEditing();
    ~HousingEditing();
    HousingEditing(const HousingEditing&) = delete;
};
