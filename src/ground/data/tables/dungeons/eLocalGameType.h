#pragma once

/// The solo dungeons. Their fights run on the client.
enum class eLocalGameType : int { NONE, INFINITE_TOWER, DAY_DUNGEON, EVENT_PORTAL, EXP_DUNGEON, ELLY_DUNGEON };
