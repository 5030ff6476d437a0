#pragma once

/// The colours of a model's material. Copies of one mesh may differ in them and still share a draw call, so a shader
/// with `#pragma model` uses these names without declaring them.
inline constexpr const char* ModelColors[] = {"_Color",    "_Flash",        "_OutlineColor", "_MinColor",
                                              "_MaxColor", "_DiffuseColor", "_ShadowColor"};
