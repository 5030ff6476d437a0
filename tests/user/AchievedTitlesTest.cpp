#include "tests/support/OnlineTest.h"
#include "user/character/UserCharacterData.h"

using testing::ElementsAre;
using AchievedTitlesTest = OnlineTest;

TEST_F(AchievedTitlesTest, TitlesAreRequestedUntilTheServerReplies) {
    constexpr int granted = 101; // this title's bit is 9
    EnterField();
    Unanswered({Protocol::REQUEST_GET_TITLE_LIST});
    UserCharacterData character;
    std::vector<bool> answers;
    const auto ask = [&] {
        character.GetAchievedTitleInfo([&](const auto& bits) {
            UserCharacterData::CheckAlreadyAchievedTitle(bits, granted, [&](bool has) { answers.push_back(has); });
        });
    };
    ask();
    Arrive(Protocol::REQUEST_GET_TITLE_LIST); // a reply without the titles
    EXPECT_THAT(answers, ElementsAre(false));

    ask();
    const auto reply = Reply();
    reply->PutByteArray("1", std::make_shared<ByteArray>(std::vector<uint8_t>{0xFF, 0xFD}));
    Net().RecvProtocol(Protocol::REQUEST_GET_TITLE_LIST, reply);
    character.AddNewTitle(granted);
    ask();
    EXPECT_THAT(answers, ElementsAre(false, false, true));
}
