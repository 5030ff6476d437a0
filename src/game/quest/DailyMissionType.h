#pragma once

enum class DailyMissionType : int { All = 0, DailyQuest = 1, SubQuest = 2, MultDungeon = 3, Collect = 4 };
