#pragma once
#include "ground/core/Hook.h"

struct UIControlType;

/// The window where this edition sells draws.
inline constinit Hook<const UIControlType*()> DrawShopOfEdition;
