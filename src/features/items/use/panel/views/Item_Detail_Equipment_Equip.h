#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

#include <memory>

class UserItemData;

/// The equipment's page of the detail panel: its value beside that of the worn item, its description and its options.
class Item_Detail_Equipment_Equip : public Component {
public:
    /// With usage it has its own options, else all those that its kind can get.
    void Init(std::shared_ptr<UserItemData> item, bool showUsage) { PENDING("the details of equipment"); }
};
