#pragma once

/// The dungeons that the client runs by itself.
enum class eLocalGameType : int { NONE, INFINITE_TOWER, DAY_DUNGEON, EVENT_PORTAL, EXP_DUNGEON, ELLY_DUNGEON };
