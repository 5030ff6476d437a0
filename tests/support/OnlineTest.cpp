#include "tests/support/OnlineTest.h"

void OnlineTest::Settle() {
    const auto client = []() -> Ref<ServerClient> {
        const auto socket = Net().socketInfoDatas.Find(eSocketType::GAME);
        return socket && socket->isConnected() ? &socket->serverClient : nullptr;
    };
    const auto isSettled = [&] {
        const Ref<ServerClient> own = client();
        bool settled = !own;
        if (own)
            server.Do([&](World& world) {
                for (const ::User& user : world.users)
                    settled |= user.token == own->SessionToken() && user.commandsHeard == own->commandsSent &&
                               user.commandsSent == own->commandsHeard;
            });
        return settled;
    };
    // Which holds each connection while its listeners change servers.
    EXPECT_TRUE(Await([] { Net().socketInfoDatas.UpdateFunction(); }, isSettled));
}
