#pragma once
#include "ground/data/db/Record.h"

/// A word that names or chat texts may not hold. Where a partial flag is set it counts inside a longer word, too.
struct ProhibitedWord {
    int ID;
    std::string Text;
    bool CheckName, NamePartial, CheckChat, ChatPartial;
    NAMED_COLUMNS("id, word, check_name, name_partial, check_chat, chat_partial", //
                  ID, Text, CheckName, NamePartial, CheckChat, ChatPartial)
};
