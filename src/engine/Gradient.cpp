/*
 * Blends the colours of the two keys around a time, found by a linear search, and names the fields
 * of gradients and keys for Fields.
 */
#include "engine/Gradient.h"

#include "engine/Fields.h"
#include "engine/Lerp.h"

Color Gradient::Evaluate(float time) const {
    if (keys.empty()) return {};
    const auto next = std::ranges::find_if(keys, [&](const Key& key) { return key.time > time; });
    if (next == keys.begin()) return keys.front().color;
    if (next == keys.end()) return keys.back().color;
    const Key& last = next[-1];
    // The divisor is above zero even if keys share a time, as last.time <= time < next->time.
    return Lerp(last.color, next->color, (time - last.time) / (next->time - last.time));
}

void Gradient::Key::NameFields(Fields& f) {
    f("time", time);
    f("color", color);
}
void Gradient::NameFields(Fields& f) { f("keys", keys); }
