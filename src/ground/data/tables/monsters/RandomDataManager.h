#pragma once
#include "ground/data/db/OrvaneDataMono.h"

/// Random numbers that are the same for all clients. With them, monsters behave the same for everyone without any
/// messages.
class RandomDataManager : public OrvaneDataMono<RandomDataManager, eDataManagerType::RandomDataManager> {
public:
    /// The table repeats endlessly. Throws OutOfRangeError for a negative index, or if the table hasn't been read.
    int _GetRandomTableRawValue(int index) const;
    int _GetRandom(int index, int begin, int end) const; // includes both limits
    int _GetRandom(int index, int size) const { return _GetRandomTableRawValue(index) % size; }

    // These two use the number at Seed, and then move Seed forward.
    int getRandom();                 // -1 if the table hasn't been read
    int GetRandom(int min, int max); // excludes max

    void ReadData(OrvaneDB& db) override;
    int Seed = 0; // shared by everyone in the room

private:
    std::vector<int> arrayRandomData;
};
