#pragma once
#include "engine/Pending.h"
#include "ground/ui/framework/manager/UICreateData.h"

#include <string>

class OrvaneUIControl;
enum class BeautyShopType : int { COSTUME = 0, COSMETIC = 1, SOCIAL = 2 };

/// What the beauty shop is opened with; without one it shows its costumes.
struct Window_Beauty_Shop : UICreateData {
    explicit Window_Beauty_Shop(BeautyShopType type);
    BeautyShopType openType;
    static Ref<OrvaneUIControl> Open(BeautyShopType type);
};

/// What a character's costume book is opened with.
struct Window_NewCostumeBook {
    static void Open(int uid, int cid, const std::string& name) { PENDING("the costume book"); }
};
