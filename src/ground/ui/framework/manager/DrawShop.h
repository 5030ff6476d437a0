#pragma once
#include "ground/core/FromAbove.h"

struct UIControlType;

/// The window in which this edition sells draws.
inline constinit FromAbove<const UIControlType*()> DrawShopOfEdition;
