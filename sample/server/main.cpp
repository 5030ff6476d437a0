#include "engine/net/TrustedAuthority.h"
#include "ground/core/edition/Project.h"
#include "sample/files/Files.h"
#include "sample/files/ThrowAwayCertificate.h"
#include "sample/launch/ChosenEdition.h"
#include "sample/launch/Launch.h"
#include "sample/server/Bot.h"
#include "sample/server/Downloads.h"
#include "sample/server/Edition.h"
#include "sample/server/LoginRedirect.h"
#include "sample/server/Opening.h"
#include "sample/server/Server.h"
#include "sample/server/World.h"
#include "sample/server/WorldFolder.h"
#include "sample/server/field/TownBots.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/pvp/ArenaBots.h"
#include "sample/server/shop/HotPackages.h"
#include "sample/server/shop/Packages.h"
#include "sample/server/shop/Payments.h"
#include "sample/store/SampleStore.h"

#include <algorithm>
#include <csignal>
#include <cstdlib>
#include <iostream>
#include <sys/prctl.h>
#include <sys/wait.h>

namespace {

constexpr const char* usage = R"(Usage: sample-server CLIENT [ARGUMENTS]
Starts the client, serves the sample world to it on free loopback ports, and exits with the client's exit code.
--server FILE --saves FOLDER --store FOLDER are added to the client's arguments. With --two, two clients are started.
These options are for the server only:
  --world FOLDER  where the world is saved, to continue in the next run; without it, nothing is saved
  --new           start a new world; the old one is kept in another folder
)";

/// If this process crashes, the clients end too, so this tells the player why.
void TellOfCrashes() {
    for (const int each : {SIGABRT, SIGSEGV, SIGBUS, SIGFPE, SIGILL})
        std::signal(each, [](int signal) {
            constexpr std::string_view line = "The sample server has crashed, so the game closes too.\n";
            if (write(STDERR_FILENO, line.data(), line.size()) < 0) _exit(1);
            std::signal(signal, SIG_DFL);
            raise(signal);
        });
}

/// Ends this program with the client's usage if the client would refuse its options.
void CheckOptions(std::vector<std::string> command) {
    std::erase(command, "--two");
    if (const auto tool = std::ranges::find(command, "--tool"); command.end() - tool > 1) command.erase(tool, tool + 2);
    LaunchOptions::Read({command.begin() + 1, command.end()});
}

/// Blocks the signals that WaitFor handles, in this thread and in all that start later.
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
    prctl(PR_SET_PDEATHSIG, SIGKILL); // so that the client ends even if the server is killed
    sigprocmask(SIG_UNBLOCK, &held, nullptr);
    if (getppid() == self) execvp(arguments[0], arguments.data());
    perror(arguments[0]);
    _exit(127);
}

/// Waits until all clients have ended, and returns the first one's exit code, like a shell. Signals that ask this
/// process to end are passed on to them.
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
        const bool isAsked = count > 1 && arguments[1] == std::string_view("--help");
        (isAsked ? std::cout : std::cerr) << usage;
        return isAsked ? 0 : 2;
    }
    TellOfCrashes();
    std::signal(SIGCHLD, SIG_DFL); // if it were ignored, the end of a child would go unnoticed
    const sigset_t held = HoldSignals();

    std::vector<std::string> command(arguments + 1, arguments + count);
    const auto isAsked = [&](std::string_view option) { return std::ranges::count(command, option) > 0; };
    std::string world;
    if (const auto named = std::ranges::find(command, "--world"); command.end() - named > 1) {
        world = named[1];
        command.erase(named, named + 2);
    }
    const auto named = std::ranges::find(command, "--edition");
    const int edition = command.end() - named > 1 ? std::atoi(named[1].c_str()) : 11;
    if (IsEdition(edition)) ChooseEdition(ProjectType{edition}); // otherwise the client reports the unknown edition
    Project::Init();

    const bool isNew = std::erase(command, "--new") > 0;
    if (isNew) CheckOptions(command); // must be done before the old world is put aside
    WorldFolder folder(IsEdition(edition) ? world : "", edition);
    if (isNew) folder.PutAside();
    const ThrowAwayCertificate identity;
    std::optional<Server> started;
    const auto start = [&] {
        started.emplace(Server::Settings{0, identity.certificate, identity.key});
        started->Do([&](World& world) {
            world.Of<Edition>() = Edition::Of(edition);
            // with --taps, the random numbers are the same each time, and so are screenshots
            if (isAsked("--taps")) return;
            world.Of<Luck>().seed = std::random_device{}();
            world.Of<std::mt19937>().seed(world.Of<Luck>().seed);
        });
    };
    do start();
    while (!folder.Wake(*started));
    Server& server = *started;
    const bool forMinigame = isAsked("--minigame");
    const bool isVeteran = isAsked("--veteran") || isAsked("--tool"); // tools need everything at hand
    const bool isLed = !isVeteran && !isAsked("--no-tutorial");
    if (isVeteran) server.Do([](World& world) { world.Of<VeteransOnly>().on = true; });
    if (forMinigame) server.Do([](World& world) { world.Of<LoginRedirect>().isDue = true; });
    int port = 0;
    server.Do([&](World& world) { port = world.Of<DataKeys>().port; });
    Files files({port, identity.certificate, identity.key, "sample/web", forMinigame ? 40'000 : 0});
    std::filesystem::remove(identity.key); // the game server and the file server have read it
    OfferDownloads(files, server);

    const std::string settings = folder.Path("server.json"), store = folder.Path("store");
    WriteAddresses(settings, server, files, identity.certificate);
    OpenToPlayers(server, files, isLed);
    server.Do([&](World& world) {
        world.Of<StoreKey>().key = SampleStore::KeyOf(store);
        if (isAsked("--taps")) world.Of<HotPackages>().on = false; // popups would interfere with the script's taps
        world.Of<NewcomersOffer>().on = edition != 11 && !Project::curProjectInfo()->isWebShop;
    });

    folder.Keep(server); // saves the world's keys before the phones get them
    const size_t players = std::erase(command, "--two") ? 2 : 1;
    command.insert(command.end(), {"--server", settings, "--saves", "", "--store", store});
    std::vector<pid_t> clients;
    while (clients.size() < players) {
        std::vector<std::string> own = command;
        own.end()[-3] = folder.Path("phone" + std::to_string(clients.size() + 1)); // each client is a separate device
        if (players > 1) own.insert(own.end(), {"--side", clients.empty() ? "left" : "right"});
        clients.push_back(Start(own, held));
    }

    TrustedAuthority::SetFile(identity.certificate);
    std::optional<TownBots> townBots;
    std::optional<ArenaBots> gladiators;
    auto keptAt = std::chrono::steady_clock::now();
    const int code = WaitFor(clients, held, [&] {
        if (const auto now = std::chrono::steady_clock::now(); now - keptAt > std::chrono::seconds(10)) {
            keptAt = now;
            folder.Keep(server);
        }
        if (townBots) {
            townBots->Step();
            return gladiators->Step();
        }
        bool hasGuests = false;
        server.Do([&](World& world) { hasGuests = !world.users.empty(); });
        if (hasGuests && !forMinigame) { // with --minigame, the login is redirected, and bots can't follow that
            townBots.emplace(server);
            gladiators.emplace(server);
        }
    });
    townBots.reset();
    gladiators.reset();
    folder.Keep(server);
    return code;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
