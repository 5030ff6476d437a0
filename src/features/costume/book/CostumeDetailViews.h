#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"
#include "features/costume/book/CostumePreviewUI.h"

class UserItemData;
struct ItemGameData;

// The costume views of the item detail panel.

class Item_Detail_Costume_Info : public Component {
public:
    void Init(std::shared_ptr<UserItemData> item) { PENDING("the details of costumes"); }
};

class Item_Detail_Costume_Set : public Component {
public:
    void Init(std::shared_ptr<UserItemData> item) { PENDING("the details of costume sets"); }
    void Release() {}
};
