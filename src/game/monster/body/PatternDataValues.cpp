/*
 * Builds a patrol that ends where it began and finds the step that is due at the room's current
 * time. The constructor lays out the steps and sets isReady if they form a loop.
 * SetCurPatternCount must then be called before StateTime and NextPos, which describe the step
 * that it chose.
 */
#include "game/monster/body/PatternDataValues.h"

#include <algorithm>

#include "engine/Numbers.h"
#include "game/hub/Channel.h"
#include "game/world/grid/CommonUtilGround.h"
#include "ground/data/tables/monsters/MonsterAIGameData.h"
#include "ground/data/tables/monsters/RandomDataManager.h"

void PatternDataValues::Append(int dir, int x, int time) {
    const MonsterPatternData last = patternList.empty() ? MonsterPatternData{.x = x} : patternList.back();
    patternList.push_back({last.x, x, 0, dir, time, last.acc_time, last.acc_time + time});
}

PatternDataValues::PatternDataValues(int& seed, const MonsterAIGameData& ai, Vector2 spawnPos, Rect area, int layer)
    : spawnPos(spawnPos) {
    using enum MobPatternStateType;
    const int low = RoundToInt(area.x * 100), high = RoundToInt(area.Right() * 100);
    const int home = RoundToInt(spawnPos.x * 100);
    // A speed of 150 hundredths per second for 2000 ms gives 300, which is 3 world units.
    const auto wayIn = [&](int time) { return ToInt(static_cast<float>(ai.baseData.move_speed * time) * 0.001f); };
    const auto nextKind = [&](int s) { return ai.GetRandomPatternStateType(s, patternList.back().dir ? MOVE : IDLE); };

    int s = seed;
    Append(0, home, ai.GetRandomPatternTime(s++, IDLE));

    // Each step takes three seeds, even a rest that uses two, so the seeds of later steps don't
    // depend on earlier choices. A walk cut short by the area's border keeps its full time.
    for (int i = 0; i < ai.patternCount; i++, s += 3) { // first, the steps away from home
        const MobPatternStateType kind = nextKind(s);
        const int x = patternList.back().x, time = ai.GetRandomPatternTime(s + 1, kind);
        if (kind == IDLE) Append(0, x, time);
        else if (RandomDataManager::Instance()->_GetRandom(s + 2, 2) == 0)
            Append(-1, std::max(low, x - wayIn(time)), time);
        else Append(1, std::min(high, x + wayIn(time)), time);
    }

    const int longest = wayIn(ai.moveMaxTime);
    for (int i = 0; i < ai.patternCount && patternList.back().x != home; i++) { // then the steps back
        const MonsterPatternData last = patternList.back();
        const int way = std::abs(home - last.x), dir = home < last.x ? -1 : 1;
        if (nextKind(s++) == IDLE) Append(0, last.x, last.time);
        else if (way <= longest) Append(dir, home, ai.moveMaxTime * way / longest);
        else Append(dir, last.x + dir * longest, ai.moveMaxTime);
    }
    // Leaves before the seed is stored. A loop without duration is refused as well, because the
    // clock is later divided by it.
    if (patternList.back().x != home || patternList.back().acc_time <= 0) return;

    for (MonsterPatternData& step : patternList)
        step.y = RoundToInt(100 * CommonUtil::GetSpawnGround(static_cast<float>(step.x) / 100, area, layer));
    minStateTime = static_cast<float>(std::min(ai.baseData.idle_time_min, ai.baseData.move_time_min)) / 1000;
    seed = s;
    isReady = true;
}

void PatternDataValues::SetCurPatternCount() {
    if (!isReady) return;
    const double now = OwnChannel().realTimeSinceStartup() * 1000;
    // In a loop of 12000 ms, a clock at 30500 ms gives 6500. The current step is the first that
    // ends after that, so steps without duration are skipped.
    currentPatternTime = std::fmod(std::max(0.0, now), static_cast<double>(patternList.back().acc_time));
    const auto step = std::ranges::find_if(patternList, [&](const MonsterPatternData& each) {
        return currentPatternTime < static_cast<double>(each.acc_time);
    });
    if (step != patternList.end()) curPatternCount = static_cast<size_t>(step - patternList.begin());
}

float PatternDataValues::StateTime() const {
    if (!isReady) return 1;
    return static_cast<float>((static_cast<double>(patternList[curPatternCount].acc_time) - currentPatternTime) / 1000);
}

Vector2 PatternDataValues::NextPos() const {
    if (!isReady) return spawnPos;
    const MonsterPatternData& step = patternList[curPatternCount];
    return Vector2{static_cast<float>(step.x), static_cast<float>(step.y)} / 100;
}
