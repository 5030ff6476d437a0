#include "sample/server/Persistence.h"

#include "engine/Log.h"
#include "sample/server/field/Room.h"

namespace Persistence {

/// Logs a field or type that this server doesn't have, perhaps because it was renamed.
static void TellOfStranger(const std::string& name) {
    PlatformLog::Warning("Server: the saved world contains the unknown " + name);
}

// Structs

Json WriteParts(std::span<const Part> parts, Names names) {
    Json::Map members;
    for (size_t i = 0; i < parts.size(); i++)
        if (parts[i].write) members.push_back({std::string(names[i]), parts[i].write(parts[i].place)});
    return members;
}

void ReadParts(std::span<const Part> parts, Names names, std::string_view type, const Json& json, World& world) {
    for (size_t i = 0; i < parts.size(); i++) try {
            if (parts[i].read && json.Has(names[i]))
                parts[i].read(const_cast<void*>(parts[i].place), json[names[i]], world);
        } catch (const Unlike&) {
            TellOfLoss(std::string(type) + '.' + std::string(names[i]));
        }
    for (const auto& [name, value] : json.Members())
        if (std::ranges::find(names, name) == names.end()) TellOfStranger(std::string(type) + '.' + name);
}

void Expect(bool isSo) {
    if (!isSo) throw Unlike();
}

void TellOfLoss(std::string_view what) try {
    throw;
} catch (const Unlike&) {
    PlatformLog::Warning("Server: the saved world has an invalid value for " + std::string(what));
} catch (const Gone& gone) {
    PlatformLog::Warning("Server: the saved world refers to " + gone.what + ", which no longer exists");
}

Gone GoneRow(std::string_view type, int64_t key) { return {std::string(type) + ' ' + std::to_string(key)}; }

// Single types

Json Write(Account* const& account) { return account ? Json(account->id) : Json(); }
void Read(Account*& account, const Json& json, World& world) {
    account = nullptr;
    if (json.IsNull()) return;
    const auto found = world.accounts.find(json.AsText());
    if (found == world.accounts.end()) throw Gone{"the account " + json.AsText()};
    account = &found->second;
}

Json Write(World* const&) { return {}; }
void Read(World*& world, const Json&, World& itself) { world = &itself; }

// What a PersistentMemory holds

static std::vector<Kind>& Kinds() {
    static std::vector<Kind> kinds;
    return kinds;
}

bool Note(const Kind& kind) {
    if (std::ranges::count(Kinds(), kind.name, &Kind::name))
        throw KeyError("two features save something as " + std::string(kind.name));
    Kinds().push_back(kind);
    return true;
}

Json Write(const PersistentMemory& memory) {
    Json::Map members;
    for (const Kind& kind : Kinds())
        if (const auto found = memory.kept.find(kind.type); found != memory.kept.end())
            members.push_back({std::string(kind.name), kind.write(found->second.get())});
    return members;
}

void Read(PersistentMemory& memory, const Json& json, World& world) {
    for (const auto& [name, value] : json.Members()) {
        const auto kind = std::ranges::find(Kinds(), name, &Kind::name);
        if (kind == Kinds().end()) TellOfStranger(name);
        else if (auto read = kind->read(value, world)) memory.kept[kind->type] = std::move(read);
    }
}

} // namespace Persistence

// The world

Json World::Saved() const {
    Json::Map known;
    Json playing = Json::Map();
    for (const auto& [id, account] : accounts) known.push_back({id, Persistence::Write(account)});
    for (const User& user : users)
        if (user.inGame) playing.Set(user.account->id, ChosenCharacter(user));
    return Json::Map{{"at", Now()},
                     {"ahead", ahead},
                     {"accounts", std::move(known)},
                     {"playing", std::move(playing)},
                     {"world", Persistence::Write(static_cast<const PersistentMemory&>(*this))}};
}

void World::Restore(const Json& saved) {
    // The world's clock never goes back. If the system's clock is far behind, it was set back: the world's clock then
    // stays as far ahead as in the last run. If it is minutes behind, the world's clock is only as far ahead as
    // necessary.
    constexpr long long minutes = 10 * 60'000;
    const long long behind = std::max<long long>(saved["at"].AsLong() - Now(), 0);
    ahead = behind > minutes ? std::max<long long>(saved["ahead"].AsLong(), behind) : behind;
    const long long now = Now();
    const auto held = std::exchange(heldAt, saved["at"].AsLong(now));
    // creates all accounts first, because saved values may refer to them
    for (const auto& [id, account] : saved["accounts"].Members()) accounts[id];
    for (const auto& [id, account] : saved["accounts"].Members()) {
        Persistence::Manages(accounts[id], account, *this);
        accounts[id].id = id;
    }
    Persistence::Read(static_cast<PersistentMemory&>(*this), saved["world"], *this);
    for (const auto& [id, cid] : saved["playing"].Members()) { // the server was killed while they were playing
        User user(*this);
        user.account = &accounts[id];
        user.inGame = true;
        ChooseCharacter(user, cid.AsInt());
        user.ShowOut("");
    }
    WakeHook::Run(*this);
    RunTimers(now); // each timer sees the time at which it was due
    heldAt = held;
}
