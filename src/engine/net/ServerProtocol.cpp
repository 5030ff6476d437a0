#include "engine/net/ServerProtocol.h"

#include "engine/BigEndian.h"
#include "engine/Format.h"

#include <algorithm>

namespace ServerProtocol {
namespace {

template <class T>
constexpr bool IsList = false;
template <class T>
constexpr bool IsList<std::vector<T>> = true;

class Writer {
public:
    explicit Writer(std::vector<uint8_t>& bytes) : bytes(bytes) {}

    void Object(const GSObject& object) {
        Nested nested(*this);
        Count(object.Size());
        for (const auto& [key, value] : object) {
            if (key.size() > 255) throw ArgumentError("A key is longer than 255 bytes");
            Value(static_cast<uint8_t>(key.size()));
            Raw(key.data(), key.size());
            Wrapped(value);
        }
    }

private:
    struct Nested {
        explicit Nested(Writer& writer) : writer(writer) {
            if (++writer.depth > MaxDepth) throw ArgumentError("Objects are nested too deep");
        }
        ~Nested() { writer.depth--; }
        Writer& writer;
    };

    void Wrapped(const GSDataWrapper& value) {
        bytes.push_back(static_cast<uint8_t>(value.Type()));
        switch (value.Type()) {
#define CASE(name, label, T) \
    case GSDataType::name: return Value(value.Get<T>());
            GS_TYPES(CASE)
#undef CASE
        case GSDataType::NONE: return;
        }
    }
    template <class T>
    void Value(const T& value) {
        if constexpr (std::is_arithmetic_v<T>) {
            BigEndian::Append(bytes, value);
        } else if constexpr (IsList<T>) {
            Count(value.size());
            for (const typename T::value_type& each : value) Value(each);
        }
    }
    void Value(const std::string& text) {
        Count(text.size());
        Raw(text.data(), text.size());
    }
    void Value(const std::shared_ptr<ByteArray>& array) {
        Count(array->Bytes.size());
        Raw(array->Bytes.data(), array->Bytes.size());
    }
    void Value(const std::shared_ptr<GSObject>& object) { Object(*object); }
    void Value(const std::shared_ptr<GSArray>& array) {
        Nested nested(*this);
        Count(array->Size());
        for (const GSDataWrapper& value : *array) Wrapped(value);
    }
    void Count(size_t count) { BigEndian::Append(bytes, static_cast<uint32_t>(count)); }
    void Raw(const void* from, size_t count) {
        const auto* first = static_cast<const uint8_t*>(from);
        bytes.insert(bytes.end(), first, first + count);
    }

    std::vector<uint8_t>& bytes;
    int depth = 0;
};

class Parser {
public:
    explicit Parser(std::span<const uint8_t> bytes) : at(bytes.data()), end(at + bytes.size()) {}

    GSObject Object() {
        Enter();
        std::vector<GSObject::Entry> entries;
        const size_t count = Count(2);
        entries.reserve(std::min<size_t>(count, 16));
        for (size_t i = 0; i < count; i++) {
            const size_t length = Number<uint8_t>();
            std::string key(Take(length), length);
            entries.emplace_back(std::move(key), Wrapped());
        }
        if (HasTwins(entries)) throw BadFrame("an object has one key twice");
        depth--;
        return GSObject(std::move(entries));
    }
    bool AtEnd() const { return at == end; }

private:
    void Enter() {
        if (++depth > MaxDepth) throw BadFrame("objects are nested too deep");
    }

    static bool HasTwins(const std::vector<GSObject::Entry>& entries) {
        if (entries.size() > 16) {
            std::vector<std::string_view> keys;
            for (const auto& entry : entries) keys.push_back(entry.first);
            std::sort(keys.begin(), keys.end());
            return std::adjacent_find(keys.begin(), keys.end()) != keys.end();
        }
        for (size_t i = 1; i < entries.size(); i++)
            for (size_t j = 0; j < i; j++)
                if (entries[i].first == entries[j].first) return true;
        return false;
    }

    GSDataWrapper Wrapped() {
        const uint8_t type = Number<uint8_t>();
        switch (static_cast<GSDataType>(type)) {
#define CASE(name, label, T) \
    case GSDataType::name: return Value(static_cast<T*>(nullptr));
            GS_TYPES(CASE)
#undef CASE
        case GSDataType::NONE: return {};
        }
        throw BadFrame("there is no value type " + std::to_string(type));
    }
    template <class T>
    T Value(T*) {
        return Number<T>();
    }
    bool Value(bool*) {
        const uint8_t byte = Number<uint8_t>();
        if (byte > 1) throw BadFrame("a truth value is neither 0 nor 1");
        return byte != 0;
    }
    std::string Value(std::string*) {
        const size_t length = Count(1);
        return {Take(length), length};
    }
    template <class T>
    std::vector<T> Value(std::vector<T>*) {
        const size_t count = Count(std::is_arithmetic_v<T> ? sizeof(T) : sizeof(uint32_t));
        std::vector<T> list;
        list.reserve(count);
        for (size_t i = 0; i < count; i++) list.push_back(Value(static_cast<T*>(nullptr)));
        return list;
    }
    std::shared_ptr<ByteArray> Value(std::shared_ptr<ByteArray>*) {
        const size_t length = Count(1);
        const char* from = Take(length);
        return std::make_shared<ByteArray>(std::vector<uint8_t>(from, from + length));
    }
    std::shared_ptr<GSObject> Value(std::shared_ptr<GSObject>*) { return std::make_shared<GSObject>(Object()); }
    std::shared_ptr<GSArray> Value(std::shared_ptr<GSArray>*) {
        Enter();
        auto array = std::make_shared<GSArray>();
        for (size_t count = Count(1); count > 0; count--) array->Add(Wrapped());
        depth--;
        return array;
    }

    /// Reads how many values follow, each of at least `smallest` bytes. Throws if the frame is too short for them.
    size_t Count(size_t smallest) {
        const size_t count = Number<uint32_t>();
        if (count > Left() / smallest) ThrowTruncated();
        return count;
    }
    template <class T>
    T Number() {
        return BigEndian::Read<T>(reinterpret_cast<const uint8_t*>(Take(sizeof(T))));
    }
    const char* Take(size_t count) {
        if (count > Left()) ThrowTruncated();
        at += count;
        return reinterpret_cast<const char*>(at - count);
    }
    size_t Left() const { return static_cast<size_t>(end - at); }
    [[noreturn]] static void ThrowTruncated() { throw BadFrame("a value is longer than its frame"); }

    const uint8_t* at;
    const uint8_t* end;
    int depth = 0;
};

struct Field {
    std::string_view key;
    GSDataType type;
};

std::span<const Field> FieldsOf(Kind kind) {
    switch (kind) {
#define CASE(name, ...)                              \
    case Kind::name: {                               \
        static constexpr Field fields[] = {__VA_ARGS__}; \
        return fields;                               \
    }
        SERVER_MESSAGES(CASE)
#undef CASE
    }
    throw BadFrame("there is no message kind " + std::to_string(+static_cast<uint8_t>(kind)));
}

Message Parse(std::span<const uint8_t> frame) {
    const auto kind = static_cast<Kind>(frame[0]);
    const auto fields = FieldsOf(kind);
    Parser parser(frame.subspan(1));
    Message message{kind, parser.Object()};
    if (!parser.AtEnd()) throw BadFrame("bytes follow the message's body");
    for (const Field& field : fields) {
        const GSDataWrapper* value = message.body.Find(field.key);
        if (!value || value->Type() != field.type)
            throw BadFrame(Format("a message has no {0} \"{1}\"", field.type, field.key));
    }
    return message;
}

constexpr size_t LengthSize = sizeof(uint32_t);

} // namespace

void Append(std::vector<uint8_t>& bytes, Kind kind, const GSObject& body) {
    const size_t start = bytes.size();
    try {
        bytes.resize(start + LengthSize);
        bytes.push_back(static_cast<uint8_t>(kind));
        Writer(bytes).Object(body);
        const size_t length = bytes.size() - start - LengthSize;
        if (length > MaxFrame) throw ArgumentError("A message of " + std::to_string(length) + " bytes is too long");
        BigEndian::Write(bytes.data() + start, static_cast<uint32_t>(length));
    } catch (...) {
        bytes.resize(start);
        throw;
    }
}

std::optional<Message> Reader::Next() {
    const std::span<const uint8_t> waiting = std::span(arrived).subspan(read);
    if (waiting.size() >= LengthSize) {
        const size_t length = BigEndian::Read<uint32_t>(waiting.data());
        if (length == 0) throw BadFrame("a frame is empty");
        if (length > MaxFrame) throw BadFrame("a frame of " + std::to_string(length) + " bytes is too long");
        if (waiting.size() >= LengthSize + length) {
            read += LengthSize + length;
            return Parse(waiting.subspan(LengthSize, length));
        }
    }
    arrived.erase(arrived.begin(), arrived.begin() + static_cast<std::ptrdiff_t>(read));
    read = 0;
    return std::nullopt;
}

} // namespace ServerProtocol
