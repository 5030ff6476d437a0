#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

#include <memory>

class UserItemData;

/// The page of the detail panel for what is neither equipment nor costume.
class Item_Detail_Normal_Info : public Component {
public:
    void Init(std::shared_ptr<UserItemData> item) { PENDING("the details of items"); }
};
