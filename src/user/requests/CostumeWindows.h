#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

#include <string>

class OrvaneUIControl;
class UserItemData;
enum class BeautyShopType : int { COSTUME = 0, COSMETIC = 1, SOCIAL = 2 };

/// Opens the beauty shop. Opened without this request, it shows costumes.
struct Window_Beauty_Shop : ScreenRequest {
    explicit Window_Beauty_Shop(BeautyShopType type);
    BeautyShopType openType;
    static Ref<OrvaneUIControl> Open(BeautyShopType type);
};

/// Opens an account's costume book. `cid` and `name` are those of one of its characters.
struct Window_NewCostumeBook : UICreateData {
    Window_NewCostumeBook(int uid, int cid, std::string name)
        : targetUID(uid), targetCID(cid), targetName(std::move(name)) {}
    int targetUID, targetCID;
    std::string targetName;
    static Ref<OrvaneUIControl> Open(int uid, int cid, const std::string& name);
};

/// Asks whether to add a costume from the bag to the costume book.
struct Window_CostumeBook_Regist : UICreateData {
    explicit Window_CostumeBook_Regist(std::shared_ptr<UserItemData> item) : ItemToRegist(std::move(item)) {}
    std::shared_ptr<UserItemData> ItemToRegist;
};
