#pragma once
#include "engine/Component.h"
#include "engine/Pending.h"

struct FurniData;

/// The furniture view of the item detail panel.
class Furniture_Detail_Info : public Component {
public:
    void Init(const FurniData* furniture) { PENDING("the details of furniture"); }
};
