#pragma once
#include "engine/net/GSObject.h"

#include <optional>

/// Converts the messages between client and server to and from bytes. ServerProtocol.md describes them.
namespace ServerProtocol {

constexpr uint8_t Version = 1;
constexpr size_t MaxFrame = 1 << 20; // bytes, without the length field
constexpr int MaxDepth = 32;         // nested objects and arrays

/// All kinds of messages, with the values that each must contain.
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

/// The received bytes violate the protocol; what() says how. The connection must be closed.
struct BadFrame : std::runtime_error { using runtime_error::runtime_error; };

/// Appends one frame. If the body is too long or nested too deep, this throws ArgumentError and appends nothing.
void Append(std::vector<uint8_t>& bytes, Kind kind, const GSObject& body);

/// Splits the received bytes, which arrive in pieces of any size, into messages.
class Reader {
public:
    std::vector<uint8_t> arrived; // append received bytes here
    /// The next complete message, or nullopt if there is none yet.
    std::optional<Message> Next();
    /// Whether part of a frame has arrived. Call this after Next has returned nullopt.
    bool InsideFrame() const { return arrived.size() > read; }

private:
    size_t read = 0;
};

} // namespace ServerProtocol
