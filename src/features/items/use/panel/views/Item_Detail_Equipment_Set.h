#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

#include <memory>

class UserItemData;

/// The set page of the detail panel: the pieces of the equipment's set, and what wearing them gives.
class Item_Detail_Equipment_Set : public Component {
public:
    void Init(std::shared_ptr<UserItemData> item) { PENDING("the details of equipment sets"); }
    void Release() {}
};
