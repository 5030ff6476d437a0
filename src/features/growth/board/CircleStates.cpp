/*
 * Works out the state of the circles by following the two needs of each up to the circles it
 * depends on. The constructor indexes the rows by id first, since the recursion looks needs up
 * there, and then evaluates the circles, remembering results so that a shared need is evaluated
 * once.
 */
#include "features/growth/board/CircleStates.h"

#include "ground/data/tables/events/AccountBoradData.h"

namespace {

class Evaluation {
public:
    Evaluation(const Records<AccountBoradData>& circles, const std::function<bool(int)>& isLearned)
        : isLearned(isLearned) {
        for (const AccountBoradData& circle : circles) rows.emplace(circle.id, &circle);
        for (const AccountBoradData& circle : circles) Of(circle);
    }
    std::map<int, CircleState> states;

private:
    CircleState Of(const AccountBoradData& circle) {
        if (const auto known = states.find(circle.id); known != states.end()) return known->second;
        open.insert(circle.id);
        int met = 0, learned = isLearned(circle.id) ? 2 : 0;
        // An empty need counts as met: with needs 0 and 7, met is 1 at once and becomes 2 if
        // circle 7 is active and learned.
        for (const int need : {circle.need_id1, circle.need_id2}) {
            const auto parent = rows.find(need);
            if (need == 0) met++;
            else if (parent == rows.end() || open.contains(need)) { // a mistake in the table doesn't lock the circle
                met++;
                learned++;
            } else if (const CircleState state = Of(*parent->second); state.isActive && state.isGet) met++;
        }
        // If the id stayed in, later circles that need this one would take it for part of a cycle.
        open.erase(circle.id);
        return states[circle.id] = {met >= 2, learned >= 2};
    }

    const std::function<bool(int)>& isLearned;
    std::map<int, const AccountBoradData*> rows;
    std::set<int> open; // being evaluated, to detect cycles
};

} // namespace

std::map<int, CircleState> CircleStates(const Records<AccountBoradData>& circles,
                                        const std::function<bool(int)>& isLearned) {
    return Evaluation(circles, isLearned).states;
}
