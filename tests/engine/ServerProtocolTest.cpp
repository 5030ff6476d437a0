/*
 * Checks the server's binary messages in both directions. Append writes a body as a frame: a
 * four-byte length, a kind byte and the object. Reader collects arriving bytes and hands out a
 * message once its frame is complete. Frame, Read and WhyBad wrap those two, so that tests can
 * compare whole frames as bytes or name the reason for a refusal. The last test damages good
 * frames at random and accepts no exception but BadFrame.
 */
#include "engine/net/ServerProtocol.h"

#include <gtest/gtest.h>
#include <random>

using namespace ServerProtocol;
using Bytes = std::vector<uint8_t>;

namespace {

// Holds a null, the scalars, the arrays and a nested GSArray. The values sit where a codec slips:
// 255 needs an unsigned byte, 1 << 40 doesn't fit 32 bits, and there are an empty array, an empty
// string and an empty object. The fractions are exact in binary, so they can be compared bit for
// bit.
std::shared_ptr<GSObject> EveryType() {
    auto object = std::make_shared<GSObject>();
    object->Put("none", {});
    object->PutBool("1", true);
    object->PutByte("2", 255);
    object->PutShort("3", -3);
    object->PutInt("4", -4);
    object->PutLong("5", int64_t{1} << 40);
    object->PutFloat("6", 0.5f);
    object->PutDouble("7", -0.25);
    object->PutString("8", "글자");
    object->PutBoolArray("9", {true, false});
    object->PutByteArray("10", std::make_shared<ByteArray>(Bytes{1, 2}));
    object->PutShortArray("11", {-1, 1});
    object->PutIntArray("12", {7, 8});
    object->PutLongArray("13", {});
    object->PutFloatArray("14", {1});
    object->PutDoubleArray("15", {1, 2});
    object->PutStringArray("16", {"", "b"});
    auto array = std::make_shared<GSArray>();
    array->AddInt(9);
    array->AddGSObject(std::make_shared<GSObject>());
    object->PutGSArray("17", array);
    return object;
}

// Wraps the params in a body with a "cmd", without which the reader refuses this kind of message.
Bytes Frame(std::shared_ptr<GSObject> params) {
    GSObject body;
    body.PutString("cmd", "16");
    body.PutGSObject("params", std::move(params));
    Bytes bytes;
    Append(bytes, Kind::Extension, body);
    return bytes;
}

// Uses a fresh Reader, so nothing is left over from an earlier frame. An empty result means that
// the frame is incomplete.
std::optional<Message> Read(Bytes bytes) {
    Reader reader;
    reader.arrived = std::move(bytes);
    return reader.Next();
}

// Turns the three outcomes into text: "read" for a message, "waits" for an incomplete frame, or
// else the text of the BadFrame.
std::string WhyBad(Bytes bytes) {
    try {
        return Read(std::move(bytes)) ? "read" : "waits";
    } catch (const BadFrame& bad) {
        return bad.what();
    }
}

TEST(ServerProtocolTest, GoodbyeHasTheDocumentedBytes) {
    GSObject body;
    body.PutString("reason", "ban");
    Bytes bytes;
    Append(bytes, Kind::Goodbye, body);
    // The length 24 has to be given, because the literal contains zero bytes and would otherwise
    // end at the first. The frame's own length, 0x14 = 20, leaves out its four bytes: kind 1,
    // count 4, key 1 + 6, type 1, text 4 + 3.
    const std::string expected("\0\0\0\x14\x06\0\0\0\1\6reason\x08\0\0\0\3ban", 24);
    EXPECT_EQ(std::string(bytes.begin(), bytes.end()), expected);
}

TEST(ServerProtocolTest, EveryTypeArrivesUnchangedHoweverItIsSplit) {
    Bytes twice = Frame(EveryType());
    twice.insert(twice.end(), twice.begin(), twice.end());
    Reader reader;
    int messages = 0;
    for (const uint8_t byte : twice) {
        // One byte at a time tries every possible split, including those inside the length and
        // inside a character of the text.
        reader.arrived.push_back(byte);
        while (auto message = reader.Next()) {
            messages++;
            EXPECT_EQ(message->body.GetGSObject("params")->GetString("8"), "글자");
            // Writing the received params again and comparing the bytes covers all the values at
            // once, with their types.
            EXPECT_EQ(Frame(message->body.GetGSObject("params")), Frame(EveryType()));
        }
    }
    EXPECT_EQ(messages, 2);
    EXPECT_TRUE(reader.arrived.empty());
}

// Builds a frame of kind 5 by hand, with `depth` objects inside its body. A level adds 7 bytes: a
// count of 1, the key "a" and type 18, an object; a count of 0 closes the innermost. The length, 7
// * depth + 5, is filled in last and has to fit two bytes.
Bytes Nested(int depth) {
    Bytes bytes{0, 0, 0, 0, 5};
    for (int i = 0; i < depth; i++) bytes.insert(bytes.end(), {0, 0, 0, 1, 1, 'a', 18});
    bytes.insert(bytes.end(), {0, 0, 0, 0});
    bytes[2] = static_cast<uint8_t>((bytes.size() - 4) >> 8);
    bytes[3] = static_cast<uint8_t>(bytes.size() - 4);
    return bytes;
}

TEST(ServerProtocolTest, BadFrameErrorNamesTheReason) {
    EXPECT_EQ(WhyBad({0, 0, 0, 0}), "a frame is empty");
    // The four length bytes are enough for a refusal: 0x100001 is one more than 1 MiB, and the
    // reader doesn't wait for the rest.
    EXPECT_EQ(WhyBad({0, 0x10, 0, 1}), "a frame of 1048577 bytes is too long");
    EXPECT_EQ(WhyBad({0, 0, 0, 5, 7, 0, 0, 0, 0}), "there is no message kind 7");
    EXPECT_EQ(WhyBad({0, 0, 0, 3, 1, 0, 0}), "a value is longer than its frame");
    EXPECT_EQ(WhyBad({0, 0, 0, 6, 1, 0, 0, 0, 0, 0}), "bytes follow the message's body");
    EXPECT_EQ(WhyBad({0, 0, 0, 5, 1, 0, 0, 0, 0}), "a message has no UTF_STRING \"token\"");
    EXPECT_EQ(WhyBad({0, 0, 0, 8, 1, 0, 0, 0, 1, 1, 'a', 19}), "there is no value type 19");
    EXPECT_EQ(WhyBad({0, 0, 0, 11, 1, 0, 0, 0, 2, 1, 'a', 0, 1, 'a', 0}), "an object has one key twice");
    // The body counts as a level too, so MaxDepth objects inside it are one too many. With one
    // fewer the reader gets past the depth check and misses "cmd" instead.
    EXPECT_EQ(WhyBad(Nested(MaxDepth)), "objects are nested too deep");
    EXPECT_EQ(WhyBad(Nested(MaxDepth - 1)), "a message has no UTF_STRING \"cmd\"");
}

TEST(ServerProtocolTest, UnacceptableMessagesArentSent) {
    Bytes bytes{1, 2};
    GSObject body;
    body.PutByteArray("1", std::make_shared<ByteArray>(Bytes(MaxFrame)));
    EXPECT_THROW(Append(bytes, Kind::Extension, body), ArgumentError);
    auto itself = std::make_shared<GSObject>();
    // An object that contains itself has no end, so Append has to give up at some depth rather
    // than recurse until the stack is full.
    itself->PutGSObject("1", itself);
    EXPECT_THROW(Append(bytes, Kind::Extension, *itself), ArgumentError);
    // Breaks the cycle of shared pointers, which would otherwise keep the object alive after the
    // test.
    itself->PutGSObject("1", nullptr);
    // A refused message leaves no partial frame behind the bytes that were already waiting.
    EXPECT_EQ(bytes, (Bytes{1, 2}));
}

TEST(ServerProtocolTest, MutatedFramesAreReadOrRefused) {
    std::vector<Bytes> originals; // short messages, one of each type
    const auto every = EveryType();
    for (const auto& [key, value] : *every) {
        auto params = std::make_shared<GSObject>();
        params->Put(key, value);
        originals.push_back(Frame(params));
    }
    std::mt19937 random(20240131);
    int refused = 0, read = 0;
    for (int i = 0; i < 100'000; i++) {
        const Bytes& original = originals[random() % originals.size()];
        Bytes bytes = original;
        // Makes one to three changes: a new byte, a flipped bit, up to 8 bytes removed or up to 8
        // inserted.
        for (int change = static_cast<int>(random() % 3); change >= 0; change--) {
            const auto at = bytes.begin() + static_cast<std::ptrdiff_t>(random() % bytes.size());
            switch (random() % 4) {
            case 0: *at = static_cast<uint8_t>(random()); break;
            case 1: *at ^= static_cast<uint8_t>(1 << random() % 8); break;
            case 2: bytes.erase(at, std::min(bytes.end(), at + 1 + static_cast<std::ptrdiff_t>(random() % 8))); break;
            case 3: bytes.insert(at, 1 + random() % 8, static_cast<uint8_t>(random())); break;
            }
            // Keeps at least the length and the kind, which the next change and the length written
            // below rely on.
            if (bytes.size() < 5) bytes = original;
        }
        if (random() % 2) { // with the correct length, the errors reach the values
            bytes[0] = bytes[1] = 0;
            bytes[2] = static_cast<uint8_t>((bytes.size() - 4) >> 8);
            bytes[3] = static_cast<uint8_t>(bytes.size() - 4);
        }
        try {
            if (Read(std::move(bytes))) read++;
        } catch (const BadFrame&) {
            refused++;
        }
    }
    // Shows that the changes reach both outcomes. Frames that merely wait for more bytes count as
    // neither.
    EXPECT_GT(refused, 1'000);
    EXPECT_GT(read, 1'000);
}

} // namespace
