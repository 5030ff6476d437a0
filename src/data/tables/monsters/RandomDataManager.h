#pragma once
#include "data/db/OrvaneDataMono.h"

/// Random numbers that all clients hold alike, so that monsters behave the same for everyone without any messages.
class RandomDataManager : public OrvaneDataMono<RandomDataManager, eDataManagerType::RandomDataManager> {
public:
    /// The table repeats without end. Throws OutOfRangeError for a negative index, or while there is no table.
    int _GetRandomTableRawValue(int index) const;
    void ReadData(OrvaneDB& db) override;
    int Seed = 0; // of the room

private:
    std::vector<int> arrayRandomData;
};
