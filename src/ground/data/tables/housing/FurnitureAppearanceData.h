#pragma once
#include "ground/data/db/Record.h"

#include <array>

/// The appearance of a piece of furniture.
struct FurnitureAppearanceData {
    int id;
    std::string name;
    int width, height;
    float offsetx, offsety;
    int atr_id; // id of the furniture's first FurnitureATR
    int effect_id;
    int resource_id_0, resource_id_1, resource_id_2, resource_id_3, resource_id_4, resource_id_5, resource_id_6,
        resource_id_7;
    ALL_COLUMNS(id, name, width, height, offsetx, offsety, atr_id, effect_id, resource_id_0, resource_id_1,
                resource_id_2, resource_id_3, resource_id_4, resource_id_5, resource_id_6, resource_id_7)

    std::array<int, 8> ResourceIDList() const { // ids of FurnitureResourceData; 0: unused
        return {resource_id_0, resource_id_1, resource_id_2, resource_id_3,
                resource_id_4, resource_id_5, resource_id_6, resource_id_7};
    }
};

/// One part of a piece of furniture's picture.
struct FurnitureResourceData {
    int id;
    int type; // 0 still, 1 rotating, 2 animated
    std::string resource;
    int graysalpha; // if not 0, the picture is in the collection of grey sprites
    int layer;
    float posx, posy, scalex, scaley;
    int extra;          // speedRotate of a RotateAnimation x 10000, or the number of the animation
    int specialSetting; // -1: a mask; 1: in front of other furniture
    ALL_COLUMNS(id, type, resource, graysalpha, layer, posx, posy, scalex, scaley, extra, specialSetting)
};
