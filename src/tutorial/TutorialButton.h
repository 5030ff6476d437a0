#pragma once
#include "engine/Component.h"

enum class TutorialTag : int;

/// Marks a button that a tutorial can point at.
class TutorialButton : public Component {
public:
    TutorialTag TutoTag{};
};
