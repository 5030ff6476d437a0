#pragma once
#include "engine/Component.h"

/// Marks a button that a tutorial can point at.
class TutorialButton : public Component {};
