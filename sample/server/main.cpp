#include "engine/Json.h"
#include "engine/device/Files.h"
#include "sample/server/Downloads.h"
#include "sample/server/Files.h"
#include "sample/server/Server.h"
#include "sample/server/ThrowAwayCertificate.h"
#include "sample/server/Toss.h"
#include "sample/server/World.h"

#include <algorithm>
#include <csignal>
#include <iostream>
#include <sys/prctl.h>
#include <sys/wait.h>

namespace {

constexpr const char* usage = R"(Usage: sample-server CLIENT [ARGUMENTS]
Serves the sample world on free loopback ports for as long as the client runs, and ends as it does.
The client is started with --server FILE --saves FOLDER after its arguments.
)";

/// The server forgets its accounts, ports and keys when it ends, so what the client saves of them goes too.
struct ThrowAwayFolder {
    std::string path = std::filesystem::temp_directory_path() / "sample-server-XXXXXX";
    ThrowAwayFolder() {
        if (!mkdtemp(path.data())) throw std::runtime_error("Can't make " + path);
    }
    ~ThrowAwayFolder() {
        std::error_code ignored;
        std::filesystem::remove_all(path, ignored);
    }
};

/// Holds back the signals that Run waits for, here and in every thread that starts later.
sigset_t HoldSignals() {
    sigset_t held;
    sigemptyset(&held);
    for (const int each : {SIGCHLD, SIGINT, SIGTERM, SIGHUP, SIGQUIT}) sigaddset(&held, each);
    sigprocmask(SIG_BLOCK, &held, nullptr);
    return held;
}

/// Runs a program to its end and gives its exit code, as a shell would. What asks this process to end goes to it.
int Run(std::vector<std::string> command, const sigset_t& held) {
    std::vector<char*> arguments;
    for (std::string& each : command) arguments.push_back(each.data());
    arguments.push_back(nullptr);

    const pid_t self = getpid(), child = fork();
    if (child < 0) throw std::runtime_error("Can't start " + command[0]);
    if (child == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL); // nor does it outlive a server that was killed
        sigprocmask(SIG_UNBLOCK, &held, nullptr);
        if (getppid() == self) execvp(arguments[0], arguments.data());
        perror(arguments[0]);
        _exit(127);
    }
    int status = 0;
    while (waitpid(child, &status, WNOHANG) == 0)
        if (const int signal = sigwaitinfo(&held, nullptr); signal > 0 && signal != SIGCHLD) kill(child, signal);
    return WIFSIGNALED(status) ? 128 + WTERMSIG(status) : WEXITSTATUS(status);
}

} // namespace

int main(int count, char** arguments) try {
    if (count < 2 || arguments[1][0] == '-') return std::cerr << usage, 2;
    std::signal(SIGCHLD, SIG_DFL); // where it is ignored, a child's end goes unseen
    const sigset_t held = HoldSignals();

    const ThrowAwayCertificate identity;
    Server server({0, identity.certificate, identity.key});
    const bool forMinigame = std::count(arguments + 2, arguments + count, std::string_view("--minigame")) > 0;
    if (forMinigame) server.Do([](World& world) { world.Of<Toss>().isDue = true; });
    Files files({0, identity.certificate, identity.key, "sample/web", forMinigame ? 40'000 : 0});
    std::filesystem::remove(identity.key); // both have read it
    OfferDownloads(files, server);

    const ThrowAwayFolder folder;
    const std::string settings = folder.path + "/server.json";
    const Json::Map addresses{{"IP", "127.0.0.1"},           {"PORT", server.Port()},
                              {"WebPORT", files.Port()},     {"ResDownIP", "127.0.0.1"},
                              {"ResDownPORT", files.Port()}, {"trustedAuthority", identity.certificate}};
    if (!WriteFile(settings, Json(addresses).Dump())) return 1;

    std::vector<std::string> command(arguments + 1, arguments + count);
    command.insert(command.end(), {"--server", settings, "--saves", folder.path + "/saves"});
    return Run(command, held);
} catch (const std::exception& error) {
    std::cerr << "sample-server: " << error.what() << '\n';
    return 1;
}
