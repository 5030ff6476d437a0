#include "engine/Json.h"
#include "engine/device/Files.h"
#include "engine/net/TrustedAuthority.h"
#include "ground/core/edition/Project.h"
#include "sample/files/Files.h"
#include "sample/files/ThrowAwayCertificate.h"
#include "sample/launch/ChosenEdition.h"
#include "sample/server/Bot.h"
#include "sample/server/Downloads.h"
#include "sample/server/Edition.h"
#include "sample/server/Opening.h"
#include "sample/server/Server.h"
#include "sample/server/Toss.h"
#include "sample/server/World.h"
#include "sample/server/field/Strollers.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/pvp/Gladiators.h"
#include "sample/server/shop/HotPackages.h"
#include "sample/server/shop/Packages.h"
#include "sample/server/shop/Payments.h"
#include "sample/store/SampleStore.h"

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <fcntl.h>
#include <iostream>
#include <sys/file.h>
#include <sys/prctl.h>
#include <sys/wait.h>

namespace {

constexpr const char* usage = R"(Usage: sample-server CLIENT [ARGUMENTS]
Serves the sample world on free loopback ports for as long as the client runs, and ends as it does.
The client is started with --server FILE --saves FOLDER --store FOLDER after its arguments;
twice, if one of them is --two.
)";

/// Where a world lies between its runs, with what its players' phones save. One without a name goes with this run.
class WorldFolder {
public:
    explicit WorldFolder(const std::string& name) : path(name) {
        if (name.empty()) {
            path = std::filesystem::temp_directory_path() / "sample-server-XXXXXX";
            if (!mkdtemp(path.data())) throw std::runtime_error("Can't make " + path);
        } else std::filesystem::create_directories(path);
        isKept = !name.empty();
        lock = open((path + "/lock").c_str(), O_CREAT | O_RDWR | O_CLOEXEC, 0600);
        if (flock(lock, LOCK_EX | LOCK_NB) != 0) throw std::runtime_error("Somebody plays in " + path + " already");
    }
    ~WorldFolder() {
        std::error_code ignored;
        if (!isKept) std::filesystem::remove_all(path, ignored);
    }
    void Wake(Server& server) const {
        if (std::filesystem::exists(file()))
            server.Do([saved = Json::Parse(ReadFile(file()))](World& world) { world.Restore(saved); });
    }
    void Keep(Server& server) const {
        if (!isKept) return;
        Json saved;
        server.Do([&](World& world) { saved = world.Saved(); });
        if (!WriteFile(file(), saved.Dump())) throw std::runtime_error("Can't write " + file());
    }
    std::string path;

private:
    std::string file() const { return path + "/world.json"; }
    bool isKept;
    int lock;
};

/// The clients end with this process, and whoever plays should know why.
void TellOfCrashes() {
    for (const int each : {SIGABRT, SIGSEGV, SIGBUS, SIGFPE, SIGILL})
        std::signal(each, [](int signal) {
            constexpr std::string_view line = "The sample server has crashed, and the game ends with it.\n";
            if (write(STDERR_FILENO, line.data(), line.size()) < 0) _exit(1);
            std::signal(signal, SIG_DFL);
            raise(signal);
        });
}

/// Holds back the signals that WaitFor waits for, here and in every thread that starts later.
sigset_t HoldSignals() {
    sigset_t held;
    sigemptyset(&held);
    for (const int each : {SIGCHLD, SIGINT, SIGTERM, SIGHUP, SIGQUIT}) sigaddset(&held, each);
    sigprocmask(SIG_BLOCK, &held, nullptr);
    return held;
}

pid_t Start(std::vector<std::string> command, const sigset_t& held) {
    std::vector<char*> arguments;
    for (std::string& each : command) arguments.push_back(each.data());
    arguments.push_back(nullptr);

    const pid_t self = getpid(), child = fork();
    if (child < 0) throw std::runtime_error("Can't start " + command[0]);
    if (child > 0) return child;
    prctl(PR_SET_PDEATHSIG, SIGKILL); // nor does it outlive a server that was killed
    sigprocmask(SIG_UNBLOCK, &held, nullptr);
    if (getppid() == self) execvp(arguments[0], arguments.data());
    perror(arguments[0]);
    _exit(127);
}

/// Waits until all have ended, and gives the first one's exit code, as a shell would. What asks this process to end
/// goes to them.
int WaitFor(std::vector<pid_t> children, const sigset_t& held, const std::function<void()>& meanwhile) {
    const pid_t first = children.front();
    int code = 0;
    while (!children.empty()) {
        constexpr timespec tenth{0, 100'000'000};
        if (const int signal = sigtimedwait(&held, nullptr, &tenth); signal < 0) meanwhile();
        else if (signal != SIGCHLD)
            for (const pid_t child : children) kill(child, signal);
        int status = 0;
        for (pid_t ended; (ended = waitpid(-1, &status, WNOHANG)) > 0; std::erase(children, ended))
            if (ended == first) code = WIFSIGNALED(status) ? 128 + WTERMSIG(status) : WEXITSTATUS(status);
    }
    return code;
}

} // namespace

int main(int count, char** arguments) try {
    if (count < 2 || arguments[1][0] == '-') {
        std::cerr << usage;
        return 2;
    }
    TellOfCrashes();
    std::signal(SIGCHLD, SIG_DFL); // where it is ignored, a child's end goes unseen
    const sigset_t held = HoldSignals();

    const auto named = std::find(arguments + 2, arguments + count, std::string_view("--edition"));
    const int edition = count - (named - arguments) > 1 ? std::atoi(named[1]) : 11;
    if (IsEdition(edition)) ChooseEdition(ProjectType{edition}); // else the client refuses it
    Project::Init();

    std::vector<std::string> command(arguments + 1, arguments + count);
    std::string name;
    if (const auto world = std::ranges::find(command, "--world"); command.end() - world > 1) {
        name = world[1];
        command.erase(world, world + 2);
    }
    const WorldFolder folder(name);
    const ThrowAwayCertificate identity;
    Server server({0, identity.certificate, identity.key});
    folder.Wake(server);
    const auto isAsked = [&](std::string_view option) {
        return std::count(arguments + 2, arguments + count, option) > 0;
    };
    const bool forMinigame = isAsked("--minigame");
    const bool isVeteran = isAsked("--veteran") || isAsked("--tool"); // tools are tried with all at hand
    const bool isLed = !isVeteran && !isAsked("--no-tutorial");
    if (isVeteran) server.Do([](World& world) { world.Of<VeteransOnly>().on = true; });
    server.Do([=](World& world) { world.Of<Edition>() = Edition::Of(edition); });
    if (!isAsked("--taps")) // a script's pictures are to be the same each time
        server.Do([](World& world) {
            world.Of<Luck>().seed = std::random_device{}();
            world.Of<std::mt19937>().seed(world.Of<Luck>().seed);
        });
    if (forMinigame) server.Do([](World& world) { world.Of<Toss>().isDue = true; });
    Files files({0, identity.certificate, identity.key, "sample/web", forMinigame ? 40'000 : 0});
    std::filesystem::remove(identity.key); // both have read it
    OfferDownloads(files, server);

    const std::string settings = folder.path + "/server.json";
    WriteAddresses(settings, server, files, identity.certificate);

    const std::string store = folder.path + "/store";
    OpenToPlayers(server, files, isLed);
    server.Do([&](World& world) {
        world.Of<StoreKey>().key = SampleStore::KeyOf(store);
        if (isAsked("--taps")) world.Of<HotPackages>().on = false; // nothing comes between the taps of a script
        world.Of<NewcomersOffer>().on = edition != 11 && !Project::curProjectInfo()->isWebShop;
    });

    const size_t players = std::erase(command, "--two") ? 2 : 1;
    command.insert(command.end(), {"--server", settings, "--saves", "", "--store", store});
    std::vector<pid_t> clients;
    while (clients.size() < players) {
        std::vector<std::string> own = command;
        own.end()[-3] = folder.path + "/saves" + std::to_string(clients.size()); // each is a device of its own
        if (players > 1) own.insert(own.end(), {"--side", clients.empty() ? "left" : "right"});
        clients.push_back(Start(own, held));
    }

    TrustedAuthority::SetFile(identity.certificate);
    std::optional<Strollers> strollers;
    std::optional<Gladiators> gladiators;
    auto keptAt = std::chrono::steady_clock::now();
    const int code = WaitFor(clients, held, [&] {
        if (const auto now = std::chrono::steady_clock::now(); now - keptAt > std::chrono::seconds(10)) {
            keptAt = now;
            folder.Keep(server);
        }
        if (strollers) {
            strollers->Step();
            return gladiators->Step();
        }
        bool hasGuests = false;
        server.Do([&](World& world) { hasGuests = !world.users.empty(); });
        if (hasGuests && !forMinigame) { // a bot doesn't follow a toss
            strollers.emplace(server);
            gladiators.emplace(server);
        }
    });
    strollers.reset();
    gladiators.reset();
    folder.Keep(server);
    return code;
} catch (const std::exception& error) {
    std::cerr << "sample-server: " << error.what() << '\n';
    return 1;
}
