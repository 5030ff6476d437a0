#pragma once
#include "engine/Component.h"

#include <string>

class CustomTextMesh;

/// A row in a list of stats, with a coloured background.
class DetailPopupStatSlot : public Component {
public:
    enum class BG_COLOR : int { RED, GREEN, YELLOW };
    // for example 12 and "%"
    void Init(BG_COLOR color, const std::string& stat, int value, const std::string& valueStr);
    void NameFields(Fields& f) override;

private:
    Ref<SceneObject> RedBack, GreenBack, YellowBack;
    Ref<CustomTextMesh> statName, statValue;
};
