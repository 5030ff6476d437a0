#pragma once
#include "ground/data/db/Record.h"

/// The template, icon and effects of a monster, NPC, pet, skill, costume, weapon or dye.
struct GlobalMobData {
    int No;
    std::string Sequence;      // template or, for a skill, clip; for monsters and pets, the number of their bundle
    std::string ImageResource; // for monsters and pets the template, for dyes two colours: "255,0,0/0,0,255"
    int Type, Icon;
    int IconIndex; // sprite number of the icon
    int Dyeable;
    std::string attack_effect;
    COLUMNS(No, Sequence, ImageResource, Type, Icon, IconIndex, Dyeable, attack_effect)

    std::string ToString() const { return {}; }
};
