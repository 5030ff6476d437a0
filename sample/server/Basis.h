#pragma once
#include "engine/Numbers.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "sample/files/SampleTables.h"

/// One of the game's constants, from the server's own copy of the table.
inline int Basis(const BasisType* type) { return Parse(SampleTable<&BasisData::id>().Find(type->Key)->data); }
