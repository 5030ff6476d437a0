#pragma once
#include "engine/net/GSObject.h"

#include <optional>

/// The messages between client and server as bytes; ServerProtocol.md describes them.
namespace ServerProtocol {

constexpr uint8_t Version = 1;
constexpr size_t MaxFrame = 1 << 20; // bytes after the length
constexpr int MaxDepth = 32;         // objects and arrays inside one another

/// Every kind of message with the values that its body must hold.
#define SERVER_MESSAGES(ROW)                                                                                           \
    ROW(Hello, {"version", GSDataType::BYTE}, {"platform", GSDataType::UTF_STRING},                                    \
        {"client", GSDataType::UTF_STRING})                                                                            \
    ROW(Welcome, {"token", GSDataType::UTF_STRING})                                                                    \
    ROW(Login, {"user", GSDataType::UTF_STRING}, {"password", GSDataType::UTF_STRING},                                 \
        {"zone", GSDataType::UTF_STRING}, {"data", GSDataType::GS_OBJECT})                                             \
    ROW(LoginDone, {"user", GSDataType::GS_OBJECT}, {"zone", GSDataType::UTF_STRING}, {"data", GSDataType::GS_OBJECT}) \
    ROW(LoginRefused, {"errorCode", GSDataType::SHORT}, {"errorMessage", GSDataType::UTF_STRING})                      \
    ROW(Extension, {"cmd", GSDataType::UTF_STRING}, {"params", GSDataType::GS_OBJECT})                                 \
    ROW(Goodbye, {"reason", GSDataType::UTF_STRING})

#define SERVER_MESSAGE_NAME(name, ...) name,
enum class Kind : uint8_t { SERVER_MESSAGES(SERVER_MESSAGE_NAME) };
#undef SERVER_MESSAGE_NAME

struct Message {
    Kind kind;
    GSObject body;
};

/// What arrived isn't this protocol; what() says why. The connection can't go on.
struct BadFrame : std::runtime_error { using runtime_error::runtime_error; };

/// Appends one frame. Throws ArgumentError for a body that no peer would accept, and appends nothing.
void Append(std::vector<uint8_t>& bytes, Kind kind, const GSObject& body);

/// Cuts what arrives, in pieces of any size, into messages.
class Reader {
public:
    std::vector<uint8_t> arrived; // new bytes are appended here
    /// The next whole message, or none yet.
    std::optional<Message> Next();
    /// Whether a frame has begun that isn't whole yet, once Next has given none.
    bool InsideFrame() const { return arrived.size() > read; }

private:
    size_t read = 0;
};

} // namespace ServerProtocol
