#pragma once
#include "engine/Pending.h"

#include <string>

enum class BeautyShopType : int { COSTUME = 0, COSMETIC = 1, SOCIAL = 2 };

/// What the beauty shop is opened with.
struct Window_Beauty_Shop {
    static void Open(BeautyShopType type) { PENDING("the beauty shop"); }
};

/// What a character's costume book is opened with.
struct Window_NewCostumeBook {
    static void Open(int uid, int cid, const std::string& name) { PENDING("the costume book"); }
};
