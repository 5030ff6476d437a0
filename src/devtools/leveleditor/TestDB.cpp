#include "devtools/leveleditor/TestDB.h"

#include "devtools/leveleditor/Constants.h"

// The level editor's windows aren't here: this only keeps its types in the build.
