#pragma once
#include "engine/Pending.h"

/// A line of text over the field, for a while.
class PartyMsgBar {
public:
    static void Show(float seconds, int textId) { PENDING("the party's message bar"); }
};
