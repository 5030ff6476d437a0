/*
 * Defines the values of Language from the LANGUAGES list.
 */
#include "data/db/Language.h"

DEFINE_ENUM(Language, LANGUAGES)
