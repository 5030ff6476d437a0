/*
 * Defines the DropType rows from the header's list, in which key 6 has no row.
 */
#include "ground/data/tables/sets/DropType.h"

DEFINE_ENUM(DropType, DROP_TYPES)
