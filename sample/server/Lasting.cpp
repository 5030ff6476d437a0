#include "sample/server/Lasting.h"

#include "engine/Log.h"
#include "engine/net/ServerProtocol.h"
#include "sample/server/User.h"

#include <cxxabi.h>

static std::map<std::type_index, LastingKind>& Kinds() {
    static std::map<std::type_index, LastingKind> kinds;
    return kinds;
}

bool LastingKind::Note(LastingKind kind) {
    int status = 0;
    const std::unique_ptr<char, void (*)(void*)> readable(
        abi::__cxa_demangle(kind.type.name(), nullptr, nullptr, &status), std::free);
    kind.name = readable ? readable.get() : kind.type.name();
    constexpr std::string_view unnamed = "(anonymous namespace)::";
    for (size_t at; (at = kind.name.find(unnamed)) != std::string::npos;) kind.name.erase(at, unnamed.size());
    for (const auto& [type, other] : Kinds())
        if (other.name == kind.name && type != kind.type)
            throw std::logic_error("Two features remember something as " + kind.name);
    return Kinds().emplace(kind.type, std::move(kind)).second;
}

Json LastingMemory::WriteAll() const {
    Json::Map members;
    for (const auto& [type, value] : kept)
        if (const auto kind = Kinds().find(type); kind != Kinds().end())
            members.push_back({kind->second.name, kind->second.write(value.get())});
    return members;
}

void LastingMemory::ReadAll(const Json& json, Reading& reading) {
    for (const auto& [name, value] : json.Members()) {
        const auto kind = std::ranges::find(Kinds(), name, [](const auto& each) { return each.second.name; });
        if (kind != Kinds().end()) kept[kind->first] = kind->second.read(value, reading);
        else PlatformLog::Warning("Server: nobody knows what " + name + " was");
    }
}

// Records, as they travel.

static const std::string body = "params";

Json WriteRecord(const Record& record) {
    if (!record) return {};
    GSObject message;
    message.PutString("cmd", "");
    message.PutGSObject(body, record);
    std::vector<uint8_t> bytes;
    ServerProtocol::Append(bytes, ServerProtocol::Kind::Extension, message);
    return Json::List(bytes.begin(), bytes.end());
}

Record ReadRecord(const Json& json) {
    if (json.IsNull()) return nullptr;
    ServerProtocol::Reader reader;
    for (const Json& each : json.Items()) reader.arrived.push_back(static_cast<uint8_t>(each.AsInt()));
    const auto message = reader.Next();
    return message ? message->body.GetGSObject(body) : nullptr;
}

// The world.

Json World::Saved() const {
    return Json::Map{{"accounts", Write(accounts)}, {"world", WriteAll()}};
}

void World::Restore(const Json& saved) {
    Reading reading{.world = this};
    Read(accounts, saved["accounts"], reading);
    ReadAll(saved["world"], reading);
    for (const auto& [pointer, id] : reading.pointers) {
        const auto found = reading.accounts.find(id);
        *pointer = found == reading.accounts.end() ? nullptr : found->second;
    }
    WakeHook::Run(*this);
}
