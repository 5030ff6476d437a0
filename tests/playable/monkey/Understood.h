#pragma once
#include "engine/net/GSObject.h"

struct Protocol;

/// A message that the handlers of a command read as far as possible. It is found by offering them one after another,
/// each with what they complained of put right; numbers in it are `number`.
Record Understood(const Protocol* command, int number);
