#pragma once
#include "ground/data/db/OrvaneDataMono.h"

/// Random numbers that all clients hold alike, so that monsters behave the same for everyone without any messages.
class RandomDataManager : public OrvaneDataMono<RandomDataManager, eDataManagerType::RandomDataManager> {
public:
    /// The table repeats without end. Throws OutOfRangeError for a negative index, or while there is no table.
    int _GetRandomTableRawValue(int index) const;
    int _GetRandom(int index, int begin, int end) const; // both ends included
    int _GetRandom(int index, int size) const { return _GetRandomTableRawValue(index) % size; }

    // These two draw at the seed, and move it on.
    int getRandom();                 // -1 without a table
    int GetRandom(int min, int max); // below max

    void ReadData(OrvaneDB& db) override;
    int Seed = 0; // of the room

private:
    std::vector<int> arrayRandomData;
};
