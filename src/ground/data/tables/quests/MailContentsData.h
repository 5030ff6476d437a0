#pragma once
#include "ground/data/db/Record.h"

/// The text of a mail that the system sends.
struct MailContentsData {
    int id;
    uint8_t mail_type;
    std::string icon;
    int lid; // text id of the message
    COLUMNS(id, mail_type, icon, lid)
};
