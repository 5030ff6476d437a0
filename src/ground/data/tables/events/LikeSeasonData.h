/*
 * Holds a season's dates as the text from the table; the accessors parse the start and end anew on
 * each call.
 */
#pragma once
#include "engine/DateTime.h"
#include "ground/data/db/Record.h"

/// A season of the house ranking.
struct LikeSeasonData {
    int rank_id, rank_desc_id;
    std::string start_date, end_date, post_date;
    COLUMNS(rank_id, rank_desc_id, start_date, end_date, post_date)

    DateTime Start_Date() const { return DateTime::Parse(start_date); }
    DateTime End_Date() const { return DateTime::Parse(end_date); }
};
