#pragma once
#include "ground/data/db/Record.h"

/// A word that isn't allowed in names or in the chat. With a partial flag it is also found inside longer words.
struct ProhibitedWord {
    int ID;
    std::string Text;
    bool CheckName, NamePartial, CheckChat, ChatPartial;
    NAMED_COLUMNS("id, word, check_name, name_partial, check_chat, chat_partial", //
                  ID, Text, CheckName, NamePartial, CheckChat, ChatPartial)
};
