#pragma once

/// The colours of a model's material. Copies of one mesh can be drawn in one call even if these colours differ. So a
/// shader with `#pragma model` uses the names without declaring them.
inline constexpr const char* ModelColors[] = {"_Color",    "_Flash",        "_OutlineColor", "_MinColor",
                                              "_MaxColor", "_DiffuseColor", "_ShadowColor"};
