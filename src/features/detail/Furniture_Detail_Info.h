#pragma once
#include "engine/Component.h"

class CustomTextMesh;
struct FurniData;

/// The detail panel's page for furniture.
class Furniture_Detail_Info : public Component {
public:
    void Init(const FurniData* furniture); // null changes nothing
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> decoPoint, desc;
};
