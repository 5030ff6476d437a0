#pragma once
#include "ground/data/db/Record.h"

/// The voice file for a line of an NPC's talk.
struct VoiceData {
    int talk_id;
    std::string voice_file;
    NAMED_COLUMNS("id, voice", talk_id, voice_file)
};
