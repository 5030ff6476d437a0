#pragma once
#include "engine/Json.h"
#include "engine/SceneObject.h"

/// Creates a part of the window kit (assets/Kit/README.md) with its "$" values:
///     MakePiece("Kit/Button", {{"$caption", "Play"}, {"$width", 90}}, parent);
Ref<SceneObject> MakePiece(const char* like, Json::Map values, Ref<SceneObject> parent);

/// Creates a node in front of the HUD, in the centre of the screen. Its children use world units.
Ref<SceneObject> MakeScreenNode(const std::string& name);
