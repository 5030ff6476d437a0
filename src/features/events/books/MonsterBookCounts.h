#pragma once

struct MonsterBookData;

/// How often the playing character has registered a monster.
int MonsterBookCount(const MonsterBookData& entry);
