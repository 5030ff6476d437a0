#pragma once
#include "engine/Routine.h"

class SceneObject;
template <class T>
class Ref;

/// Takes an object across the screen as the field's middle notices go: quickly in, slowly past the middle, quickly out.
/// From and to are local x.
Routine SlideAcross(Ref<SceneObject> object, float from, float to, float seconds);
