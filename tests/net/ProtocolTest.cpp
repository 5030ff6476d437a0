#include "net/Protocol.h"
#include "net/ResultCode.h"

#include <gmock/gmock.h>

namespace {

TEST(ProtocolTest, TheTablesAreWhole) {
    int kinds[6] = {}, priorities[3] = {}, silent = 0, single = 0, move = 0;
    for (const Protocol& each : Protocol::Rows()) {
        kinds[static_cast<int>(each.type)]++;
        priorities[static_cast<int>(each.priorityLevel)]++;
        silent += !each.showUserMsg, single += !each.CanChainRequesting, move += each.IsServerChange;
    }
    EXPECT_EQ(Protocol::Rows().size(), 435u);
    EXPECT_THAT(kinds, testing::ElementsAre(0, 275, 47, 32, 73, 8));
    EXPECT_THAT(priorities, testing::ElementsAre(6, 393, 36));
    EXPECT_EQ(std::tuple(silent, single, move), std::tuple(125, 175, 3));
    EXPECT_EQ(Protocol::GetByKey("16"), Protocol::JOIN_GAME_MAP);
    EXPECT_EQ(ResultCode::Rows().size(), 106u);
    EXPECT_EQ(ResultCode::GetByKey(127), ResultCode::AUTH_WAITING);
    EXPECT_EQ(ResultCode::GetByKey(16), nullptr);
}

} // namespace
