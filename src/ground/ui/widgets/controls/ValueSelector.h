#pragma once
#include "engine/Component.h"

#include <functional>
#include <string>

class CustomTextMesh;

/// A value between a minus and a plus button.
class ValueSelector : public Component {
public:
    std::function<bool(int)> OnChange; // false: there is no such value

    void Set(int min, int max, int value, const std::string& prefix = {}); // tells nobody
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
