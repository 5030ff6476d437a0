#pragma once
#include "ground/data/db/Record.h"

/// A whole name that character creation may offer; the table is "RandNameData".
struct RandomCharNameData {
    int id;
    std::string name;
    int randRate; // unused: every name is as likely
    static constexpr const char* TableName = "RandNameData";
    NAMED_COLUMNS("rand_id, rand_name, rand_rate", id, name, randRate)
};
