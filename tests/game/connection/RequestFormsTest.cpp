/*
 * Checks the other ways to send a command or listen to it: promises, observables and routines that
 * wait for an answer. Most tests use GUILD_INFO with a server that adds one to the number it gets,
 * so the result shows which request a reply belongs to. NoteResponse writes each response to heard
 * as a number or a code. The last test reads an array of objects one by one.
 */
#include "ground/net/wire/EnumerableExtensions.h"
#include "ground/net/wire/GSPromise.h"
#include "ground/net/wire/ProtocolExtensions.h"
#include "tests/support/OnlineTest.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {

class RequestFormsTest : public FirstStartTest {
protected:
    /// GUILD_INFO replies with the next number, and refuses 0.
    void EnterAndCount() {
        EnterField();
        server.Do([](World& world) {
            // Number(1) is answered with 2, and Number(0) is refused. A request without "1" can't
            // be read at all, which ends the connection instead of giving a code.
            world.answers[Protocol::GUILD_INFO] = [](auto&, const Request& request, GSObject& reply) {
                if (request.GetInt("1") == 0) throw Refused{ResultCode::NOT_EXISTS};
                reply.PutInt("1", request.GetInt("1") + 1);
            };
        });
    }
    static std::shared_ptr<GSObject> Number(int value) {
        auto payload = std::make_shared<GSObject>();
        payload->PutInt("1", value);
        return payload;
    }
    // Writes the number of a successful response, such as "2", or the key of its code, such as
    // "code 23" for NOT_EXISTS.
    auto NoteResponse() {
        return [this](const Response& response) {
            heard.push_back(response.IsSuccess() ? TextOf(response.Body->GetInt("1"))
                                                 : "code " + TextOf(response.ResultCode->Key));
        };
    }
};

TEST_F(RequestFormsTest, PromiseResolvesWithAnyCodeAndIsRejectedIfRefused) {
    AllowError("no text");
    ExpectError("has no key");
    ExpectError("[=>260608]");
    const auto refused = [this](const Failure& failure) {
        heard.push_back(failure.As<CannotRequestException>() ? "refused" : failure.Message());
    };
    const auto twice = [](const Response& response) { return response.Body->GetInt("1") * 2; };
    // Without a connection the promise is rejected at once, so heard is complete before a frame
    // passes. This holds with and without a function that converts the response.
    Protocol::GUILD_INFO->Request().Catch(nullptr, refused); // there is no connection yet
    Protocol::GUILD_INFO->Request({}, twice).Catch(nullptr, refused);
    EXPECT_THAT(Heard(), ElementsAre("refused", "refused"));

    EnterAndCount();
    Protocol::GUILD_INFO->Request(Number(1)).Then(nullptr, NoteResponse());
    // A reply with an error code still resolves the promise, so Then has to look at the code
    // itself.
    Protocol::GUILD_INFO->Request(Number(0)).Then(nullptr, NoteResponse());
    // The server answers 4 with 5, and twice makes it 10 before Then sees it.
    Protocol::GUILD_INFO->Request(Number(4), twice).Then(nullptr, [&](int value) { heard.push_back(TextOf(value)); });
    EXPECT_TRUE(Until([&] { return heard.size() == 3; }));
    EXPECT_THAT(Heard(), ElementsAre("2", "code 23", "10"));

    const auto failed = Protocol::GUILD_INFO->Request(); // the server can't handle the empty request
    EXPECT_TRUE(UntilState(NetworkStateType::None));
    // The connection was reset before a reply came, and the promise was neither resolved nor
    // rejected. Code that waits for it gets no answer.
    EXPECT_TRUE(failed.Pending());
}

TEST_F(RequestFormsTest, RequestErrorContainsCommandAndCodeButNotTheBody) {
    auto body = std::make_shared<GSObject>();
    body->PutString("1", "my password");
    const ResultCodeFailException failure(Protocol::REQUEST_CHANGE_EMAIL_PASS, body);
    // The body may hold a password, so the message names only the command and code. Whoever
    // catches the exception can still read the body from RequestBody.
    EXPECT_STREQ(failure.what(), "Fail to request. Command : 591, Code : 0");
    EXPECT_EQ(failure.RequestBody, body);
}

TEST_F(RequestFormsTest, EachSubscriptionSendsARequestAndGetsItsReply) {
    AllowError("no text");
    const auto request = ProtocolExtensions::AsObservableSend(Protocol::GUILD_INFO, Number(1));
    request.Subscribe(nullptr, NoteResponse()); // not sent, so it never receives a reply
    EnterAndCount();
    EXPECT_FALSE(Protocol::GUILD_INFO->IsRequesting());

    request.Subscribe(nullptr, NoteResponse());
    // The request is already sent, and its reply will still come. All replies to Number(1) are 2,
    // so the proof is that "2" is heard exactly twice.
    request.Subscribe(nullptr, NoteResponse()).Dispose(); // the next subscription must not get its reply
    request.Subscribe(nullptr, NoteResponse());
    ProtocolExtensions::AsObservableSend(Protocol::GUILD_INFO, Number(0)).Subscribe(nullptr, NoteResponse());
    EXPECT_TRUE(Until([] { return !Protocol::GUILD_INFO->IsRequesting(); }));
    EXPECT_THAT(Heard(), ElementsAre("2", "2", "code 23"));
}

TEST_F(RequestFormsTest, PushesArriveOnlyWhileSubscribed) {
    const auto pushes = ProtocolExtensions::AsObservable(Protocol::PUBLIC_MESSAGE);
    // Nobody is subscribed yet, and the push isn't kept for later subscribers. The one after
    // Dispose is lost in the same way.
    Net().RecvProtocol(Protocol::PUBLIC_MESSAGE, Number(1));
    const Subscription subscription = pushes.Subscribe(nullptr, NoteResponse());
    Net().RecvProtocol(Protocol::PUBLIC_MESSAGE, Number(2));
    Net().RecvProtocol(Protocol::PUBLIC_MESSAGE, Number(3));
    subscription.Dispose();
    Net().RecvProtocol(Protocol::PUBLIC_MESSAGE, Number(4));
    EXPECT_THAT(Heard(), ElementsAre("2", "3"));
}

// The promise is taken by value: the coroutine keeps its own copy, which shares its state with the
// caller's. The vector is only pointed to and must outlive the routine.
Routine NoteAnswer(GSPromise<int> answer, std::vector<std::string>* heard) {
    co_yield answer;
    heard->push_back(Format("{0} {1}", answer.IsSuccess(), answer.Response()));
}

TEST_F(RequestFormsTest, RoutineWaitsOnlyForAnUnfinishedPromise) {
    const GSPromise<int> answer;
    Net().StartRoutine(NoteAnswer(answer, &heard));
    // Time alone doesn't end the wait, however long it is. After Complete, the next frame
    // continues the routine even if no time passes.
    Frame(100);
    EXPECT_THAT(Heard(), ElementsAre());
    answer.Complete(true, 7);
    Frame(0);
    EXPECT_THAT(Heard(), ElementsAre("True 7"));
    // Completing again replaces the result, and the missing response is read as 0. The routine
    // started next finds a finished promise and runs to its end without a frame.
    answer.Complete(false);
    Net().StartRoutine(NoteAnswer(answer, &heard));
    EXPECT_THAT(Heard(), ElementsAre("False 0"));
}

TEST_F(RequestFormsTest, ArrayOfObjectsIsReadUntilTheFirstInvalidEntry) {
    auto array = std::make_shared<GSArray>();
    EXPECT_TRUE(EnumerableExtensions::AsEnumerable(array).empty());
    array->AddGSObject(Number(5));
    // An empty entry is passed on as null, but a number throws TypeError. Entries are read one at
    // a time, so the two before it are still delivered.
    array->Add({});
    array->AddInt(6);
    const auto read = [&] {
        for (const auto& each : EnumerableExtensions::AsEnumerable(std::move(array)))
            heard.push_back(each ? TextOf(each->GetInt("1")) : "none");
    };
    EXPECT_THROW(read(), TypeError);
    EXPECT_THAT(Heard(), ElementsAre("5", "none"));
}

} // namespace
