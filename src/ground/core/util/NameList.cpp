/*
 * Hands the list of text ids to Fields under its field name.
 */
#include "ground/core/util/NameList.h"

#include "engine/Fields.h"

void NameList::NameFields(Fields& fields) { fields("m_nLanguageTableId", m_nLanguageTableId); }
