#pragma once

struct MonsterBookData;

/// How often the hero has registered a monster.
int MonsterBookCount(const MonsterBookData& entry);
