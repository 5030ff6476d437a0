#pragma once
#include "engine/Component.h"

#include <string>

class CustomTextMesh;
class Kit2dSlicedSprite;

/// A fact in a line of them: its name, its value, and a thin line that parts it from the next.
class CommonDetail_InfoData : public Component {
public:
    void Show(const std::string& key, const std::string& value, bool isLastData);
    void Hide();
    float GetWidth(); // in world units, with the thin line even where it is hidden
    void NameFields(Fields& f) override;

private:
    Ref<CustomTextMesh> keyTMesh, valueTMesh;
    Ref<Kit2dSlicedSprite> endLine;
    float lineWidth = 1; // the gap; that of the detail panel
};
