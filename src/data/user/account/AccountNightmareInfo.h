#pragma once

/// The account's part in the nightmare season.
class AccountNightmareInfo {
public:
    int GetMorpSeedCount() const { return morphSeedCount; }
    void SetMorpSeedCount(int seedCount) { morphSeedCount = seedCount; }

private:
    int morphSeedCount = 0;
};
