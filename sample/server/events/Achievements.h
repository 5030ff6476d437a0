#pragma once
#include "game/events/AchieveRecord.h"
#include "game/events/Deeds.h"
#include "ground/data/tables/events/AchieveData.h"
#include "sample/server/User.h"

/// How far an account has come in the achievements. Those of a day, a week and a month begin anew with each, and take
/// turns with their groups.
class Achievements {
public:
    static Achievements& Of(User& user); // those of the current day

    void Count(const Deed& deed, int count);
    /// Refuses with NOT_EXISTS what isn't reached or was claimed; `pay` may refuse too.
    void Claim(int id, const std::function<void(const AchieveData&)>& pay);

    int Reached(int lastingContent) const;
    std::shared_ptr<ByteArray> Record(); // for the account's data; it tells of the groups, too
    /// The groups of the periods that have begun since the last call.
    void TellOfNewGroups(GSObject& message);
    LASTS(periods, lasting)

private:
    static constexpr int Claimed = -1;
    struct Period {
        std::optional<int64_t> first; // its number when the account began
        int64_t current = 0, told = 0;
        int group = 0;
        std::map<int, int> reached; // by place
    };
    struct Lasting {
        int step = 1, reached = 0;
    };
    void Begin(const World& world);
    std::array<Period, std::size(AchieveRecord::Periods)> periods;
    std::map<int, Lasting> lasting; // by content
};
