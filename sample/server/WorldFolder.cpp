#include "sample/server/WorldFolder.h"

#include "engine/Errors.h"
#include "engine/Json.h"
#include "engine/Log.h"
#include "engine/device/Files.h"
#include "ground/net/Protocol.h"
#include "sample/server/Server.h"
#include "sample/server/account/Texts.h"

#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <iostream>
#include <set>
#include <sys/file.h>
#include <sys/stat.h>

namespace fs = std::filesystem;

static constexpr int NotKeptText = 986001, KeptAgainText = 986002;
static const std::string worldFile = "world.json";

[[noreturn]] static void Fail(const std::string& path) {
    throw std::runtime_error("The world can't be saved in " + path + ": " + std::strerror(errno));
}

/// The lock is released when this process ends, even by a crash. It is next to the world's folder, which may be moved.
static int Lock(const std::string& path) {
    const int file = open((path + ".lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
    if (file < 0) Fail(path);
    if (flock(file, LOCK_EX | LOCK_NB) == 0) return file;
    if (errno != EWOULDBLOCK) Fail(path);
    throw std::runtime_error("This world is already being played: " + path +
                             "\n  --two            starts one game with two players instead"
                             "\n  --world FOLDER   plays in another world");
}

WorldFolder::WorldFolder(const std::string& name, int edition) {
    if (name.empty()) {
        path = fs::temp_directory_path() / "sample-server-XXXXXX";
        if (!mkdtemp(path.data())) Fail(path);
        return;
    }
    root = fs::absolute(name);
    path = root + "/edition-" + std::to_string(edition);
    std::error_code failure;
    fs::create_directories(root, failure);
    if ((errno = failure.value())) Fail(path);
    lock = Lock(path);
    Make();
}

WorldFolder::~WorldFolder() {
    std::error_code ignored;
    if (root.empty()) fs::remove_all(path, ignored);
    else close(lock);
}

/// The folder contains logins and keys, so only its owner can access it.
void WorldFolder::Make() const {
    if (mkdir(path.c_str(), 0700) != 0 && errno != EEXIST) Fail(path);
}

/// The name for an old world or file: today's date, and a number if the name is taken.
static std::string NameOfToday(const std::string& before, const std::string& after) {
    const std::time_t now = std::time(nullptr);
    char day[16];
    std::strftime(day, sizeof day, "%Y-%m-%d", std::localtime(&now));
    std::string name = before + day;
    for (int i = 2; fs::exists(name + after); i++) name = before + day + "-" + std::to_string(i);
    return name;
}

void WorldFolder::PutAside(bool canBeRead) {
    if (root.empty() || fs::is_empty(path)) return;
    const std::string own = path.substr(root.size()), aside = NameOfToday(root + "/until-", own);
    fs::create_directories(aside);
    fs::rename(path, aside + own);
    std::cerr << "A new world begins. The old one "
              << (canBeRead ? "can still be played: --world " : "is kept in ") << aside << '\n';
    Make();
}

bool WorldFolder::Wake(Server& server) {
    // `before`: the world as it was when the last run started
    const std::string last = Path(worldFile), before = Path("world-before.json");
    const std::string& file = fs::exists(last) ? last : before;
    if (!fs::exists(file)) return true;
    const std::string text = ReadFile(file);
    std::set<std::string> losses; // each loss is printed only once
    PlatformLog::SetReceiver([&](LogKind, std::string_view line) {
        if (losses.emplace(line).second) std::cerr << line << '\n';
    });
    bool isWorld = true;
    try {
        const Json saved = Json::Parse(text);
        if (!saved["accounts"].IsMap()) throw FormatError("there are no accounts");
        server.Do([&](World& world) { world.Restore(saved); });
    } catch (const std::exception& error) {
        std::cerr << "The world in " << path << " can't be read: " << error.what() << '\n';
        isWorld = false;
    }
    PlatformLog::SetReceiver({});
    if (!isWorld && (file == before || !fs::exists(before))) return PutAside(false), false;
    const std::string kept = NameOfToday(Path("world-until-"), ".json") + ".json";
    if (!isWorld) {
        fs::rename(file, kept); // not copied, because the disk may be unable to read it
        std::cerr << "It continues from the start of the last run. The damaged file is kept in " << kept << '\n';
        return false;
    }
    if (!losses.empty()) {
        fs::copy_file(file, kept);
        std::cerr << "These parts start over. A copy of the old world is kept in " << kept << '\n';
    }
    WriteFile(before, text);
    return true;
}

/// Shows a message in the game too, because few players look at the terminal.
static void TellPlayers(World& world, int textId) {
    for (User& user : world.users)
        if (user.inGame && IsPlayer(user))
            user.Send(Protocol::REQUEST_SYSTEM_MSG, Keys({{"1", uint8_t{0}}, {"2", TextFor(user, textId)}}));
}

void WorldFolder::Keep(Server& server) {
    if (root.empty()) return;
    Json saved;
    server.Do([&](World& world) { saved = world.Saved(); });
    const bool isKept = WriteFile(Path(worldFile), saved.Dump());
    if (std::exchange(wasKept, isKept) == isKept) return;
    std::cerr << (isKept ? "The world is saved again.\n" : "The world can't be saved now. It stays as it was.\n");
    server.Do([=](World& world) { TellPlayers(world, isKept ? KeptAgainText : NotKeptText); });
}
