#pragma once
#include "engine/Component.h"

class CustomTextMesh;
struct FurniData;

/// The furniture view of the item detail panel.
class Furniture_Detail_Info : public Component {
public:
    void Init(const FurniData* furniture); // null leaves it as it is
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> decoPoint, desc;
};
