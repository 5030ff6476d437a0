#pragma once
#include "ground/core/FromAbove.h"

struct UIControlType;

/// The window where this edition sells draws.
inline constinit FromAbove<const UIControlType*()> DrawShopOfEdition;
