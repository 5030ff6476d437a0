#pragma once
#include "engine/Component.h"

#include <string>

class CustomTextMesh;
class Kit2dSlicedSprite;

/// One of several facts on a line: its name, its value, and a thin line that separates it from the next.
class CommonDetail_InfoData : public Component {
public:
    void Show(const std::string& key, const std::string& value, bool isLastData);
    void Hide();
    float GetWidth(); // in world units; includes the thin line even if hidden
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> keyTMesh, valueTMesh;
    Ref<Kit2dSlicedSprite> endLine;
    float lineWidth = 1; // gap between the parts, copied from CommonDetail
};
