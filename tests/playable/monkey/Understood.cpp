#include "tests/playable/monkey/Understood.h"

#include "ground/net/NetworkManager.h"
#include "tests/support/ground/LoggedErrors.h"

#include <regex>

namespace {

using enum GSDataType;
using Types = std::map<std::string, GSDataType>;

// Types to try if an error names a key, but not its type.
constexpr GSDataType guesses[] = {INT,       BYTE,       SHORT, LONG,  UTF_STRING, GS_ARRAY,
                                  GS_OBJECT, BYTE_ARRAY, BOOL,  FLOAT, INT_ARRAY};

GSDataType TypeNamed(const std::string& name) {
    uint8_t code = 0;
    while (EnumName(GSDataType{code}) != name) code++;
    return GSDataType{code};
}

GSDataWrapper ValueOf(GSDataType type, int number, const Record& part) {
    const auto small = static_cast<uint8_t>(1);
    switch (type) {
    case BOOL: return true;
    case BYTE: return small;
    case SHORT: return int16_t{small};
    case INT: return number;
    case LONG: return int64_t{number};
    case FLOAT: return 1.0f;
    case DOUBLE: return 1.0;
    case UTF_STRING: return std::string("1");
    case BOOL_ARRAY: return std::vector<bool>{true, false};
    case BYTE_ARRAY: return std::make_shared<ByteArray>(std::vector<uint8_t>(64, small));
    case SHORT_ARRAY: return std::vector<int16_t>{1, 2};
    case INT_ARRAY: return std::vector{number, 1};
    case LONG_ARRAY: return std::vector<int64_t>{1, 2};
    case FLOAT_ARRAY: return std::vector{1.0f, 2.0f};
    case DOUBLE_ARRAY: return std::vector{1.0, 2.0};
    case UTF_STRING_ARRAY: return std::vector<std::string>{"1", "2"};
    case GS_ARRAY: return std::make_shared<GSArray>(std::vector<GSDataWrapper>{part, part});
    case GS_OBJECT: return part;
    case NONE: break;
    }
    return {};
}

Record MessageOf(const Types& types, int number, const Record& part) {
    const auto message = std::make_shared<GSObject>();
    for (const auto& [key, type] : types) message->Put(key, ValueOf(type, number, part));
    return message;
}

class Sketch {
public:
    Record Message(int number) const { return MessageOf(own, number, MessageOf(ofParts, number, Keys({}))); }

    /// Returns false if the error message doesn't help.
    bool Improve(const std::string& complaint) {
        std::smatch said;
        if (std::regex_search(complaint, said, std::regex("no key \"(\\w+)\"")))
            return own.emplace(said[1], INT).second || ofParts.emplace(said[1], INT).second;
        if (std::regex_search(complaint, said, std::regex("of type (\\w+), not (\\w+)"))) {
            for (Types* types : {&own, &ofParts})
                for (auto& [key, type] : *types)
                    if (type == TypeNamed(said[1])) {
                        type = TypeNamed(said[2]);
                        return true;
                    }
            return false;
        }
        if (std::regex_search(complaint, said, std::regex("record: \"(\\w+)\" (is|holds)"))) {
            Types& types = guessed[said[1]] < std::size(guesses) ? own : ofParts;
            types[said[1]] = guesses[guessed[said[1]]++ % std::size(guesses)];
            return guessed[said[1]] < 2 * std::size(guesses);
        }
        return false;
    }

private:
    // Hardly any message uses these types, so an error that names one of them tells which key it is about.
    Types own{{"1", BOOL_ARRAY}, {"2", SHORT_ARRAY}, {"3", LONG_ARRAY}, {"4", FLOAT_ARRAY}, {"5", DOUBLE_ARRAY},
              {"6", UTF_STRING_ARRAY}, {"7", DOUBLE}};
    Types ofParts;
    std::map<std::string, size_t> guessed;
};

} // namespace

Record Understood(const Protocol* command, int number) {
    Sketch sketch;
    for (int tries = 0; tries < 60; tries++) {
        LoggedErrors().Take();
        NetworkManager::Instance()->RecvProtocol(command, sketch.Message(number));
        const auto complaints = LoggedErrors().Take();
        if (std::ranges::none_of(complaints, [&](const std::string& each) { return sketch.Improve(each); })) break;
    }
    return sketch.Message(number);
}
