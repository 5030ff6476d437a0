#pragma once
#include "game/events/AchieveRecord.h"
#include "game/events/Deeds.h"
#include "ground/data/tables/events/AchieveData.h"
#include "sample/server/User.h"

/// An account's progress in the achievements. Daily, weekly and monthly ones start over in each period, with the next
/// group of goals.
class Achievements {
public:
    static Achievements& Of(User& user); // up to date for today

    void Count(const Deed& deed, int count);
    /// Refuses with NOT_EXISTS if the goal isn't reached or was already claimed. `pay` can also refuse.
    void Claim(int id, const std::function<void(const AchieveData&)>& pay);

    int Reached(int lastingContent) const;
    std::shared_ptr<ByteArray> Record(); // for the account data; the client then also knows the current groups
    /// Reports the groups of the periods that have started since the last call.
    void TellOfNewGroups(GSObject& message);
    SAVED_FIELDS(periods, lasting)

private:
    static constexpr int Claimed = -1;
    struct Period {
        std::optional<int64_t> first; // the period's number when the account was created
        int64_t current = 0, told = 0;
        int group = 0;
        std::map<int, int> reached; // by the goal's position in the group
    };
    struct Lasting {
        int step = 1, reached = 0;
    };
    void Begin(const World& world);
    std::array<Period, std::size(AchieveRecord::Periods)> periods;
    std::map<int, Lasting> lasting; // by content type
};
