#pragma once
#include "ground/data/tables/sets/PayType.h"

/// Whether the player can pay that much in diamonds or gold. If not, the window that sells more of it opens.
bool HasEnough(const PayType* currency, int price);
