#pragma once
#include "ground/data/db/Record.h"

/// Where a monster, NPC, pet, skill, costume, weapon or dye finds its template, icon and effects.
struct GlobalMobData {
    int No;
    std::string Sequence;      // name of the template; for monsters its number
    std::string ImageResource; // for monsters the template index, for dyes two colours: "255,0,0/0,0,255"
    int Type, Icon;
    int IconIndex; // sprite of the icon
    int Dyeable;
    std::string attack_effect;
    COLUMNS(No, Sequence, ImageResource, Type, Icon, IconIndex, Dyeable, attack_effect)

    std::string ToString() const { return {}; }
};
