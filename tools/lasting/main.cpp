#include "engine/Crypto.h"
#include "engine/net/TrustedAuthority.h"
#include "ground/core/edition/Project.h"
#include "ground/net/Protocol.h"
#include "sample/files/ThrowAwayCertificate.h"
#include "sample/server/Bot.h"
#include "sample/server/Edition.h"
#include "sample/server/Server.h"
#include "sample/server/User.h"
#include "sample/server/account/Belongings.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/social/Friendships.h"

#include <chrono>
#include <fstream>
#include <iostream>

// Whether a world that sleeps and wakes tells its players the same as before: every answer to whoever comes back.

static std::string Text(const GSDataWrapper& value) {
    std::string text;
    const auto list = [&](const auto& items) {
        for (const auto& each : items) text += std::to_string(each) + " ";
        return "[" + text + "]";
    };
    switch (value.Type()) {
    case GSDataType::BOOL: return value.GetBool() ? "true" : "false";
    case GSDataType::BYTE: return std::to_string(value.GetByte());
    case GSDataType::SHORT: return std::to_string(value.GetShort());
    case GSDataType::INT: return std::to_string(value.GetInt());
    case GSDataType::LONG: return std::to_string(value.GetLong());
    case GSDataType::FLOAT: return std::to_string(value.GetFloat());
    case GSDataType::UTF_STRING: return '"' + value.GetString() + '"';
    case GSDataType::BYTE_ARRAY: return Crypto::ToHex(value.GetByteArray()->Bytes);
    case GSDataType::INT_ARRAY: return list(value.GetIntArray());
    case GSDataType::LONG_ARRAY: return list(value.GetLongArray());
    case GSDataType::SHORT_ARRAY: return list(value.GetShortArray());
    case GSDataType::GS_ARRAY:
        for (const auto& each : *value.GetGSArray()) text += "\n  " + Text(each);
        return "[" + text + "]";
    case GSDataType::GS_OBJECT:
        for (const auto& [key, each] : *value.GetGSObject()) text += key + "=" + Text(each) + " ";
        return "{" + text + "}";
    default: return "?";
    }
}

#define NAMED(name, ...) {#name, Protocol::name},
static const std::pair<std::string_view, const Protocol*> commands[] = {PROTOCOLS(NAMED)};
#undef NAMED

using Answers = std::map<std::string, std::string>; // by command, and key

static Answers Look(Server& server, const std::string& name) {
    Bot bot(server.Port(), name);
    int cid = 0;
    server.Do([&](World& world) {
        for (User& user : world.users)
            if (user.token == bot.client.SessionToken()) cid = Belongings::Of(user).characters.front().cid;
    });
    Answers answers;
    const auto note = [&](const Protocol* command, const auto& payload) {
        for (const auto& [key, value] : *payload) answers[std::string(command->Key) + " " + key] += Text(value);
    };
    note(Protocol::JOIN_GAME_MAP, bot.Ask(Protocol::JOIN_GAME_MAP, Keys({{"1", cid}})));
    bot.Settle();
    for (const auto& [label, command] : commands) {
        if (command->type != Protocol::ReqRes && command->type != Protocol::ReqRes_N) continue;
        if (label.find("LIST") == label.npos && label.find("INFO") == label.npos) continue;
        bot.Send(command);
    }
    bot.Settle();
    for (const auto& [command, payload] : bot.heard) note(command, payload);
    return answers;
}

int main() {
    Project::Init();
    const ThrowAwayCertificate identity;
    TrustedAuthority::SetFile(identity.certificate);
    const long long now = 1'767'000'000'000;
    std::string saved, who;
    Answers before, after;
    {
        Server server({0, identity.certificate, identity.key});
        server.Hold(now);
        server.Do([](World& world) {
            world.Of<Edition>() = Edition::Of(11);
            world.Of<VeteransOnly>().on = true;
        });
        Look(server, "Ann"), Look(server, "Bea");
        server.Do([](World& world) {
            std::vector<int> cids;
            for (auto& [id, account] : world.accounts)
                for (const OwnedCharacter& each : account.Of<Belongings>().characters) cids.push_back(each.cid);
            world.Of<Friendships>().Begin(cids.at(0), cids.at(1));
        });
        server.Do([&](World& world) {
            for (auto& [id, account] : world.accounts)
                for (const OwnedCharacter& each : account.Of<Belongings>().characters)
                    if (each.name == "Rowan") who = id + ":" + account.password;
        });
        before = Look(server, who);
        server.Do([&](World& world) {
            const auto begin = std::chrono::steady_clock::now();
            const Json json = world.Saved();
            const auto written = std::chrono::steady_clock::now();
            saved = json.Dump();
            const auto dumped = std::chrono::steady_clock::now();
            std::cout << saved.size() << " bytes, " << (written - begin).count() / 1000 << " + "
                      << (dumped - written).count() / 1000 << " us\n";
        });
    }
    {
        Server server({0, identity.certificate, identity.key});
        server.Hold(now);
        server.Do([&](World& world) {
            const auto begin = std::chrono::steady_clock::now();
            world.Restore(Json::Parse(saved));
            std::cout << "read in " << (std::chrono::steady_clock::now() - begin).count() / 1000 << " us\n";
            world.Of<Edition>() = Edition::Of(11);
            const std::string again = world.Saved().Dump();
            std::cout << "written again: " << again.size() << '\n';
        });
        after = Look(server, who);
    }
    int differ = 0;
    for (const auto& [key, value] : before)
        if (after[key] != value) {
            differ++;
            std::cout << "== " << key << "\n   " << value.substr(0, 600) << "\n   " << after[key].substr(0, 600) << '\n';
        }
    std::cout << before.size() << " answers, " << differ << " differ\n";
    if (const char* file = getenv("SAVED")) std::ofstream(file) << saved;
}
