/*
 * Checks how replies find their way to handlers and callbacks, when a command may be sent again,
 * and which messages a result code shows. Unanswered keeps the server from replying by itself, so
 * that a test decides with Arrive when a reply comes and with which code. Handlers registered by
 * Hear stay for later replies, while a callback given to Send belongs to one request. Both write
 * to heard, whose order the tests compare.
 */
#include "ground/net/Protocol.h"

#include "ground/net/ClientResultCode.h"
#include "ground/net/PriorityQueueingType.h"
#include "tests/support/OnlineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class ProtocolTest : public FirstStartTest {};

TEST(ProtocolTableTest, FindsRowsByKeyAndKnowsTheRepliesOfMapChanges) {
    ExpectError("static field: ResultCode");
    EXPECT_EQ(Protocol::GetByKey("16"), Protocol::JOIN_GAME_MAP);
    EXPECT_EQ(ResultCode::GetByKey(127), ResultCode::AUTH_WAITING);
    // The number 16 is a command but not a result code. Looking it up gives null and logs the
    // expected error.
    EXPECT_EQ(ResultCode::GetByKey(16), nullptr);
    for (const PriorityQueueingType& move : PriorityQueueingType::Rows()) {
        // A map change is ended by the reply to its own command or by one of the other keys in the
        // array. Empty keys are unused places.
        EXPECT_EQ(move.rcvKeyArr[0], move.Key);
        // with a lower priority, these replies would wait for the map change that they end
        for (const std::string_view key : move.rcvKeyArr)
            EXPECT_TRUE(key.empty() || Protocol::GetByKey(key)->priorityLevel == Protocol::HIGH) << key;
    }
}

TEST_F(ProtocolTest, RepliesGoToHandlersThenToTheOldestCallback) {
    ExpectError("has no key");
    EXPECT_FALSE(Protocol::GUILD_MY->Send(Note("unsent"))); // there is no connection yet
    EnterField();
    Unanswered({Protocol::GUILD_MY});
    std::vector<int> counts;
    Protocol::onResponseProtocolCountChanged().Add(nullptr, [&](int count) { counts.push_back(count); });
    Hear(Protocol::GUILD_MY, "handler");
    // This request has no callback, so it isn't counted: the three requests give only the counts 1
    // and 2. The first reply therefore goes to the callback of the second request.
    EXPECT_TRUE(Protocol::GUILD_MY->Send());
    // Reading a key that the reply lacks throws. The count still falls to 1, and the next reply
    // still reaches its own callback.
    EXPECT_TRUE(Protocol::GUILD_MY->Send([](bool, const auto& reply, const ResultCode*) { reply->GetGSObject("none"); }));
    EXPECT_TRUE(Protocol::GUILD_MY->Send(Note("last")));

    Arrive(Protocol::GUILD_MY); // the first callback throws an exception
    Arrive(Protocol::GUILD_MY, ResultCode::RESULT_PROTOCOL_FAIL);
    // Two of three replies have come. No callback is left, but the third request is still open.
    EXPECT_TRUE(Protocol::GUILD_MY->IsRequesting());
    Arrive(Protocol::GUILD_MY);
    EXPECT_FALSE(Protocol::GUILD_MY->IsRequesting());
    EXPECT_THAT(Heard(), ElementsAre("handler", "handler failed", "last failed", "handler"));
    // A negative count becomes 0. It was 0 already, so the listeners aren't told again.
    Protocol::SetResponseProtocolCount(-1);
    EXPECT_EQ(Protocol::ResponseProtocolCount(), 0);
    EXPECT_THAT(counts, ElementsAre(1, 2, 1, 0));
    // The event is static and its listener refers to the local counts, so it must be removed
    // before the test ends.
    Protocol::onResponseProtocolCountChanged().Clear();
}

TEST_F(ProtocolTest, SingleRequestStaysBlockedAfterAnUnrequestedReply) {
    AllowError("no text");
    const Protocol* purchase = Protocol::REQUEST_EVERYDAY_GOODS_GET;
    EnterField();
    Unanswered({purchase});
    // This reply belongs to no request. It reaches the handler but must not count as the answer to
    // a later one, or the second Send below would be let through.
    server.Do([&](World& world) { world.users.back().Send(purchase, Reply()); });
    Hear(purchase, "unasked");
    EXPECT_TRUE(Until([&] { return !heard.empty(); }));
    EXPECT_TRUE(purchase->Send());
    EXPECT_FALSE(purchase->Send());

    // This code restarts the connection. The request that was open is forgotten, so the command
    // can be sent once more, and again only once.
    Arrive(purchase, ResultCode::RETRY_AUTH);
    EXPECT_TRUE(UntilState(NetworkStateType::None));
    EnterField();
    EXPECT_TRUE(purchase->Send());
    EXPECT_FALSE(purchase->Send());
}

TEST_F(ProtocolTest, MessagesForEachResultCode) {
    ExpectError("static field: ResultCode");
    const std::string command = Text(260551), code = Text(260879);
    // Each case gives a command, the code in its reply and the messages expected. A command with a
    // text of its own shows it, followed by the text of the code in brackets if there is one.
    const struct {
        const Protocol* protocol;
        uint8_t code;
        std::vector<std::string> shown;
    } cases[] = {
        {Protocol::RESOURCE_VERSION, ResultCode::BAD_PASS_ACCOUNT->Key, {command + "\n[" + code + "]"}},
        {Protocol::GUILD_MESSAGE, ResultCode::BAD_PASS_ACCOUNT->Key, {code}},                // sent without a request
        {Protocol::RESOURCE_VERSION, ResultCode::GUEST_BAD_PASS->Key, {command}},            // a code without a message
        {Protocol::RESOURCE_VERSION, 16, {command}},                                         // an unknown code
        {Protocol::REQUEST_TICKET_CHOICE_LIST, ResultCode::NOT_EXISTS->Key, {Text(260833)}}, // the command has no text
        {Protocol::REQUEST_TICKET_CHOICE_LIST, ResultCode::IMPOSSIBLE->Key, {Text(262580)}},
        {Protocol::REQUEST_TICKET_CHOICE_LIST, 16, {Text(260812)}},
        {Protocol::REQUEST_TICKET_CHOICE_LIST,
         ResultCode::RESULT_CODE_MESSAGE->Key,
         {}},                                                                // the feature handles the message itself
        {Protocol::CREATE_CHARACTER, ResultCode::BAD_PASS_ACCOUNT->Key, {}}, // a command without messages
        {Protocol::RESOURCE_VERSION, ResultCode::RESULT_PROTOCOL_FAIL->Key, {}},
        {Protocol::RESOURCE_VERSION, ResultCode::RESULT_PROTOCOL_FAIL_OK->Key, {}},
    };
    // The unary plus makes each element a plain pointer, so that the braced list has a single
    // element type.
    for (const Protocol* each : {+Protocol::RESOURCE_VERSION, +Protocol::GUILD_MESSAGE, +Protocol::CREATE_CHARACTER,
                                 +Protocol::REQUEST_TICKET_CHOICE_LIST})
        Hear(each, "handler");
    for (const auto& each : cases) {
        SCOPED_TRACE(Format("command {0}, code {1}", each.protocol->Key, each.code));
        auto reply = std::make_shared<GSObject>();
        reply->PutByte("0", each.code);
        // Hands the reply over directly, so no connection or request is needed. The handler hears
        // of the failure in each case, even where no message is shown.
        Net().RecvProtocol(each.protocol, reply);
        EXPECT_EQ(Popups(), each.shown);
        EXPECT_THAT(Heard(), ElementsAre("handler failed"));
        // Otherwise the message would still be there in the next case.
        Net().ClearErrorMsgUI();
    }
    EXPECT_EQ(ResultCode::BAD_PASS_ACCOUNT->ToString(), "83, " + code);
}

TEST_F(ProtocolTest, FailCallsNoHandlersAndIsShownOnTheTitle) {
    EnterField();
    Unanswered({Protocol::RESOURCE_VERSION});
    Hear(Protocol::RESOURCE_VERSION, "handler");
    Protocol::RESOURCE_VERSION->Send(Note("callback"));
    std::vector<std::string> errors;
    // Collects only errors. SUCCESS must add none, so the list holds just the line for FAIL, which
    // ends with the text number of the command.
    PlatformLog::SetReceiver([&](LogKind kind, std::string_view text) {
        if (kind == LogKind::Error) errors.emplace_back(text);
    });
    Arrive(Protocol::RESOURCE_VERSION, ResultCode::FAIL);
    ClientResultCode::SUCCESS->Execute("quiet");
    PlatformLog::SetReceiver({});
    EXPECT_THAT(errors, ElementsAre("[<color=#A50000ff>실패</color>] [=>260551]"));
    EXPECT_TRUE(UntilState(NetworkStateType::None));
    EXPECT_THAT(Popups(), ElementsAre(Text(260551) + "\n[" + Text(260812) + "]"));
    Arrive(Protocol::RESOURCE_VERSION); // the handler is still registered after the reset, but the callback isn't
    EXPECT_THAT(Heard(), ElementsAre("handler"));
}

} // namespace
