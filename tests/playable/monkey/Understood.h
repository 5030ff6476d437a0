#pragma once
#include "engine/net/GSObject.h"

struct Protocol;

/// Finds a message that the handlers of a command can read as far as possible: sends a message, corrects it according
/// to the logged errors, and repeats. Uses `number` for all integers.
Record Understood(const Protocol* command, int number);
