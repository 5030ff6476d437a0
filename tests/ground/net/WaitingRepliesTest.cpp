/*
 * Messages are kept with a number and taken out again, so the order of the numbers shows how the
 * queue ranks them. Come stores an ordinary message, Walk a player's step, and Heard drains the
 * queue until Next returns nothing. An awaited key narrows what may leave, and what is held back
 * stays for a later call.
 */
#include "ground/net/WaitingReplies.h"

#include "engine/Engine.h"
#include "ground/net/Protocol.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class WaitingRepliesTest : public testing::Test {
protected:
    /// Receives a message with this number.
    void Come(const Protocol* command, int number) { waiting.Keep(command, Keys({{"n", number}})); }
    /// Receives a step of the player `cid`, with this number.
    void Walk(const Protocol* command, int cid, int number) {
        // The player's id is the first integer of the byte array under "1", which is how the queue
        // can tell whose step it is. The number lies beside it for the test.
        auto step = std::make_shared<ByteArray>();
        step->WriteInt(cid);
        waiting.Keep(command, Keys({{"1", step}, {"n", number}}));
    }
    std::vector<int> Heard(std::string_view awaited = {}) {
        std::vector<int> numbers;
        while (const auto next = waiting.Next(awaited)) numbers.push_back(next->message->GetInt("n"));
        return numbers;
    }

    // The engine is declared first, so it exists before the queue and outlives it.
    Engine engine;
    WaitingReplies waiting;
};

TEST_F(WaitingRepliesTest, MapMessagesComeFirstAndTheRestInOrder) {
    Come(Protocol::GUILD_MY, 1);
    Come(Protocol::RESULT_FIELDMAP_ALL_CHARINFO, 2);
    Come(Protocol::FRIEND_LIST, 3);
    Come(Protocol::RESULT_ENTER_BEHEMOTH, 4);
    // Map messages 2 and 4 overtake the others, and within both groups the order of arrival is
    // kept.
    EXPECT_THAT(Heard(), ElementsAre(2, 4, 1, 3));
    EXPECT_TRUE(waiting.Empty());
}

TEST_F(WaitingRepliesTest, MapChangeWaitsForItsNextReplyBeforeOtherMessages) {
    const std::string_view awaited = Protocol::RESULT_FIELDMAP_ALL_CHARINFO->Key;
    Come(Protocol::GUILD_MY, 1);
    // The guild message is held back even though nothing else is waiting.
    EXPECT_THAT(Heard(awaited), IsEmpty());
    Come(Protocol::RESULT_ENTER_BEHEMOTH, 2);
    Come(Protocol::RESULT_FIELDMAP_ALL_CHARINFO, 3);
    // Message 2 is also about the map and came earlier, but it is not the awaited one, so it has
    // to wait.
    EXPECT_THAT(Heard(awaited), ElementsAre(3));
    EXPECT_THAT(Heard(), ElementsAre(2, 1));
}

TEST_F(WaitingRepliesTest, OnlyTheLastStepOfEachPlayerWaits) {
    Walk(Protocol::REQUEST_FIELD_MOVE_USER, 7, 1);
    Walk(Protocol::REQUEST_FIELDMAP_ALLSEND, 8, 2);
    Come(Protocol::GUILD_MY, 3);
    // This replaces step 1 of player 7 although the command differs. It joins at the end, behind
    // 3, instead of taking the old step's place.
    Walk(Protocol::REQUEST_FIELDMAP_ALLSEND, 7, 4);
    EXPECT_THAT(Heard(), ElementsAre(2, 3, 4));

    Walk(Protocol::REQUEST_FIELD_MOVE_USER, 7, 5);
    Come(Protocol::GUILD_MY, 6);
    waiting.ForgetSteps(); // the hero has left the map
    // Forgetting the steps removes step 5 and leaves ordinary messages in the queue.
    EXPECT_THAT(Heard(), ElementsAre(6));
}

TEST_F(WaitingRepliesTest, OnlySocialMotionsAndStepsCanBeDropped) {
    // The message is empty, so the answers below depend on the command alone.
    const auto isFleeting = [](const Protocol* command) { return WaitingReplies::IsFleeting(*command, GSObject()); };
    EXPECT_TRUE(isFleeting(Protocol::REQUEST_SNS_MOTION));
    EXPECT_TRUE(isFleeting(Protocol::REQUEST_FIELD_MOVE_USER));
    EXPECT_FALSE(isFleeting(Protocol::RESULT_OTHER_CHANGE_TITLE)); // the new title is sent only once
    EXPECT_FALSE(isFleeting(Protocol::GUILD_MY));
}

} // namespace
