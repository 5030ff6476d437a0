#pragma once
#include "engine/Component.h"

/// What a married character has in common with the other: a tab of the character sheet.
class WeddingBoard : public Component {
public:
    void InitBoard(); // fills it anew
};
