#pragma once
#include "ground/data/db/Record.h"

/// Monsters of one kind in a wave of the endless tower, or of another solo dungeon that runs on the device.
struct InfiniteSpawnData {
    int inifinity_id; // the wave's monsters are numbered from 1000 times this value
    int16_t floor_seq;
    uint8_t wave;
    int mob_id;
    int mob_size; // in percent
    uint8_t initial_spawn;
    uint8_t force_respawn_count; // if fewer monsters are alive, the next ones spawn immediately
    int max_spawn;
    int respawn_time; // seconds
    uint8_t respawn_count;
    ALL_COLUMNS(inifinity_id, floor_seq, wave, mob_id, mob_size, initial_spawn, force_respawn_count, max_spawn,
                respawn_time, respawn_count)
};
