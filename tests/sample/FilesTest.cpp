#include "engine/Clock.h"
#include "engine/Crypto.h"
#include "engine/net/TlsSocket.h"
#include "engine/net/TrustedAuthority.h"
#include "engine/net/WebRequest.h"
#include "sample/files/Files.h"
#include "sample/files/ThrowAwayCertificate.h"
#include "tests/support/ground/Await.h"

#include <arpa/inet.h>
#include <fcntl.h>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/socket.h>

namespace {

class FilesTest : public testing::Test {
protected:
    FilesTest() {
        TrustedAuthority::SetFile(identity.certificate);
        std::ofstream(folder + "/list.txt") << "\xEF\xBB\xBFone\n";
        server.SetPage("/status", [](const std::string& query) { return Files::Page{"asked " + query}; });
        server.SetPage("/endless", [](const std::string&) { return Files::Page{std::string(5000, 'x'), 200, true}; });
    }
    ~FilesTest() { std::filesystem::remove(folder + "/list.txt"); }
    /// Returns the reply or the error message.
    std::string Get(const Observable<std::string>& download) {
        std::string result;
        download.Subscribe(
            nullptr, [&](const std::string& text) { result = text; },
            [&](const Failure& failure) { result = "failed: " + failure.Message(); });
        EXPECT_TRUE(Await([&] { engine.Frame(); }, [&] { return !result.empty(); }));
        return result;
    }
    /// Whether the server closes a connection that sends this and doesn't read the replies.
    bool Leaves(const std::string& sent) {
        const int file = socket(AF_INET, SOCK_STREAM, 0);
        sockaddr_in address{.sin_family = AF_INET, .sin_port = htons(static_cast<uint16_t>(server.Port()))};
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        EXPECT_EQ(connect(file, reinterpret_cast<sockaddr*>(&address), sizeof(address)), 0);
        fcntl(file, F_SETFL, O_NONBLOCK);
        TlsSocket visitor(file, TlsSocket::ClientContext(identity.certificate), "127.0.0.1");
        const auto bytes = BytesOf(sent);
        std::vector<uint8_t> sending(bytes.begin(), bytes.end()), heard;
        bool isLeft = false;
        const auto turn = [&] {
            try {
                visitor.Receive(heard);
                visitor.Send(sending);
            } catch (const ConnectionLost&) {
                isLeft = true;
            }
        };
        return Await(turn, [&] { return isLeft; });
    }
    Engine engine;
    ThrowAwayCertificate identity;
    const std::string folder = std::filesystem::path(identity.key).parent_path();
    Files server{{0, identity.certificate, identity.key, folder}};
};

TEST_F(FilesTest, FilesAndPagesArriveUnchanged) {
    EXPECT_EQ(Get(WebRequest::Get(server.Url("/list.txt"))), "one\n");
    EXPECT_EQ(Get(WebRequest::GetBytes(server.Url("/list.txt?t=1"))), "\xEF\xBB\xBFone\n");
    EXPECT_EQ(Get(WebRequest::Get(server.Url("/status?t=5"))), "asked t=5");
    const std::string large(3'000'000, 'y');
    server.SetPage("/large", [&](const std::string&) { return Files::Page{large}; });
    EXPECT_EQ(Get(WebRequest::GetBytes(server.Url("/large"))), large);
}

TEST_F(FilesTest, FailuresSayWhy) {
    EXPECT_EQ(Get(WebRequest::Get(server.Url("/missing"))), "failed: 404 Refused");
    WebRequest::Get(server.Url("/missing"))
        .Subscribe(
            nullptr, [] {},
            [this](const Failure& failure) {
                const auto* error = failure.As<WebError>();
                ASSERT_TRUE(error);
                EXPECT_EQ(error->request.Status(), 404);
                EXPECT_EQ(error->request.Url(), server.Url("/missing"));
                EXPECT_EQ(error->request.Headers().back(), "Content-Length: 0");
                server.SetPage("/missing", [](const std::string&) { return Files::Page{"there"}; });
            });
    EXPECT_TRUE(
        Await([&] { engine.Frame(); }, [&] { return Get(WebRequest::Get(server.Url("/missing"))) == "there"; }));
}

TEST_F(FilesTest, InvalidRequestsDontAffectOthers) {
    EXPECT_EQ(Get(WebRequest::Get(server.Url("/" + std::string(300, 'a')))), "failed: 404 Refused");
    EXPECT_TRUE(Leaves("GET /" + std::string(50'000, 'a'))) << "headers that never end";
    server.SetPage("/large", [](const std::string&) { return Files::Page{std::string(3'000'000, 'y')}; });
    const std::string request = "GET /large HTTP/1.1\r\n\r\n";
    EXPECT_TRUE(Leaves(request + request)) << "requests whose replies are never read";
    EXPECT_EQ(Get(WebRequest::Get(server.Url("/list.txt"))), "one\n");
}

TEST_F(FilesTest, TooLongTextIsAborted) {
    server.SetPage("/flood",
                   [](const std::string&) { return Files::Page{std::string(WebRequest::LargestText + 1, 'x')}; });
    EXPECT_EQ(Get(WebRequest::Get(server.Url("/flood"))).substr(0, 50), "failed: The answer is too long");
}

TEST_F(FilesTest, UntrustedServerIsRefused) {
    const std::string plain = "http" + server.Url("/status").substr(5);
    EXPECT_THAT(Get(WebRequest::Get(plain)), testing::StartsWith("failed: The address"));
    TrustedAuthority::SetFile("");
    EXPECT_THAT(Get(WebRequest::Get(server.Url("/status"))), testing::HasSubstr("certificate"));
    TrustedAuthority::SetFile(identity.certificate);
    const std::string otherName = "https://localhost:" + std::to_string(server.Port()) + "/status";
    EXPECT_THAT(Get(WebRequest::Get(otherName)), testing::HasSubstr("certificate"));
}

TEST_F(FilesTest, UnreachableServerHasAMessageForPlayers) {
    EXPECT_THAT(Get(WebRequest::Get("https://127.0.0.1:1/list")),
                testing::StartsWith("failed: The server can't be reached"));
}

TEST_F(FilesTest, RequestReportsProgressAndCanBeAborted) {
    WebRequest request(server.Url("/endless"));
    request.AddHeader("Cache-Control: no-cache");
    request.Send();
    EXPECT_TRUE(Await([&] { engine.Frame(); }, [&] { return request.Progress() == 0.5f; }));
    EXPECT_FALSE(request.IsDone());
    request.Abort();
    EXPECT_TRUE(Await([&] { engine.Frame(); }, [&] { return request.IsDone(); }));
    EXPECT_NE(request.Error(), "");
}

TEST_F(FilesTest, TimeoutOrEngineEndStopsAnEndlessRequest) {
    Clock::Hold();
    std::string result;
    WebRequest::Get(server.Url("/endless")).TimeOut(10).Subscribe(nullptr, [] {}, [&](const Failure& failure) {
        result = failure.As<TimeOutError>() ? "late" : failure.Message();
    });
    engine.Frame();
    EXPECT_EQ(result, "");
    Clock::Advance(10.1);
    engine.Frame();
    EXPECT_EQ(result, "late");
    WebRequest::Get(server.Url("/endless"))
        .Subscribe(
            nullptr, [] { ADD_FAILURE(); }, [](const Failure&) { ADD_FAILURE(); });
}

} // namespace
