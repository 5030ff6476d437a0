#pragma once
#include "ground/data/db/Record.h"

/// A name that can be suggested when a character is created. The table is "RandNameData".
struct RandomCharNameData {
    int id;
    std::string name;
    int randRate; // unused: all names are equally likely
    static constexpr const char* TableName = "RandNameData";
    NAMED_COLUMNS("rand_id, rand_name, rand_rate", id, name, randRate)
};
