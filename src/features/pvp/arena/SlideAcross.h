#pragma once
#include "engine/Routine.h"

class SceneObject;
template <class T>
class Ref;

/// Moves an object across the screen like the notifications in the middle of the field: fast in, slowly past the
/// middle, fast out. `from` and `to` are local x positions.
Routine SlideAcross(Ref<SceneObject> object, float from, float to, float seconds);
