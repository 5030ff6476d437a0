/*
 * Serves numbers from a fixed table, either at an index the caller gives or at Seed, which moves
 * on with each draw.
 */
#include "ground/data/tables/monsters/RandomDataManager.h"

#include "engine/Errors.h"
#include "engine/Format.h"

TABLE_MANAGER(RandomDataManager);

void RandomDataManager::ReadData(OrvaneDB& db) {
    arrayRandomData = db.GameDB()->SelectSQLInt("SELECT data FROM RandomTableData");
}

int RandomDataManager::_GetRandomTableRawValue(int index) const {
    // An empty table has to be caught here, or the remainder below would divide by zero.
    if (index < 0 || arrayRandomData.empty()) throw OutOfRangeError(Format("The random table has no value {0}", index));
    return arrayRandomData[static_cast<size_t>(index) % arrayRandomData.size()];
}

int RandomDataManager::_GetRandom(int index, int begin, int end) const {
    // Limits 2 and 5 give a size of 4, so results run from 2 to 5. If begin isn't below end, the
    // table isn't read.
    return begin < end ? begin + _GetRandom(index, end - begin + 1) : begin;
}

int RandomDataManager::getRandom() {
    if (arrayRandomData.empty()) return -1;
    // Wraps before reading, as Seed equals the table's size after the last value was drawn.
    Seed %= static_cast<int>(arrayRandomData.size());
    return _GetRandomTableRawValue(Seed++);
}

int RandomDataManager::GetRandom(int min, int max) {
    // Draws even if the range is empty, so Seed moves on regardless of the limits.
    const int drawn = getRandom();
    return min < max ? min + drawn % (max - min) : min;
}
