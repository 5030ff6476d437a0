#pragma once
#include "engine/Json.h"
#include "engine/SceneObject.h"

/// A piece of the window kit (assets/Kit/README.md) with its "$" values:
///     MakePiece("Kit/Button", {{"$caption", "Play"}, {"$width", 90}}, parent);
Ref<SceneObject> MakePiece(const char* like, Json::Map values, Ref<SceneObject> parent);

/// A new node in front of the field's display, in the middle of the screen. Its children count in world units.
Ref<SceneObject> MakeScreenNode(const std::string& name);
