#pragma once
#include "engine/Component.h"

/// The square that shows an item, a pet or a reward.
class CommonSlot : public Component {};
