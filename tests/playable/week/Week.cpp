#include "tests/playable/week/Week.h"

#include "engine/Json.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "sample/server/Opening.h"
#include "tests/support/Possessions.h"

Week::Week(const Start& start) : FieldTest(start), files({0, identity.certificate, identity.key, "sample/web"}) {
    OpenWorld();
}

void Week::OpenWorld() {
    OpenToPlayers(server, files, false);
    Net().orvaneServerInfo.Configure(Json::Map{{"WebPORT", files.Port()}, {"ResDownPORT", files.Port()}});
}

std::vector<std::string> Week::Greetings() {
    std::vector<std::string> greetings;
    for (double quiet = 0; quiet < 4; quiet += 0.5) {
        Wait(0.5);
        const auto window = OrvaneUIManager::GetTopUIControlByUIView();
        if (!window) continue;
        if (const std::string name = window->Object().name; name != "PackageADUI") // opens only after a download
            greetings.push_back(name);
        window->Close();
        quiet = 0;
    }
    return greetings;
}

void Week::ExpectSamePossessions() {
    AskForPossessions();
    Wait(0.5);
    const std::string token = Net().socketInfoDatas.Find(eSocketType::GAME)->serverClient.SessionToken();
    EXPECT_EQ(Differences(ShownPossessions(), KeptPossessions(server, token)), "");
}
