#include "devtools/leveleditor/TestDB.h"

#include "devtools/leveleditor/Constants.h"

// The level editor has no windows here. This file makes sure that its types compile.
