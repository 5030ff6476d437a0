#pragma once
#include "engine/Component.h"

#include <string>

class CustomTextMesh;

/// A row of a list of stats, on a coloured ground.
class DetailPopupStatSlot : public Component {
public:
    enum class BG_COLOR : int { RED, GREEN, YELLOW };
    void Init(BG_COLOR color, const std::string& stat, int value, const std::string& valueStr); // "12" and "%"
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> RedBack, GreenBack, YellowBack;
    Ref<CustomTextMesh> statName, statValue;
};
