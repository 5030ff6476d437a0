#pragma once

/// The dungeons that run on the client without the server.
enum class eLocalGameType : int { NONE, INFINITE_TOWER, DAY_DUNGEON, EVENT_PORTAL, EXP_DUNGEON, ELLY_DUNGEON };
