#pragma once
#include "engine/Component.h"

#include <functional>
#include <string>

class CustomTextMesh;

/// Shows a value between a minus and a plus button.
class ValueSelector : public Component {
public:
    std::function<bool(int)> OnChange; // returns false if the value isn't possible

    void Set(int min, int max, int value, const std::string& prefix = {}); // doesn't call OnChange
    int Value() const { return value; }
    void NameFields(Fields& f) override;

private:
    void Step(int by);
    void Plus() { Step(1); }
    void Minus() { Step(-1); }
    void Show();

    int min = 0, max = 0, value = 0;
    std::string prefix;
    Ref<CustomTextMesh> valueText;
};
