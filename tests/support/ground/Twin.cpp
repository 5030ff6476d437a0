#include "tests/support/ground/Twin.h"

#include <csignal>
#include <cstdlib>
#include <gtest/gtest.h>
#include <string>
#include <sys/prctl.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>
#include <utility>

static constexpr const char* lineOfSecond = "TWIN_LINE";

Twin::Twin() {
    if (const char* given = std::getenv(lineOfSecond)) {
        line = std::atoi(given);
        return;
    }
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM, 0, ends) != 0) throw std::runtime_error("no line between two processes");
    line = ends[0];
    const auto test = testing::UnitTest::GetInstance()->current_test_info();
    const std::string filter = std::string("--gtest_filter=") + test->test_suite_name() + "." + test->name();
    const std::string variable = std::string(lineOfSecond) + "=" + std::to_string(ends[1]);
    char program[4096] = {};
    if (readlink("/proc/self/exe", program, sizeof program - 1) < 0) throw std::runtime_error("no program");
    second = fork();
    if (second == 0) { // only this thread exists after fork(), so only system calls are safe
        close(ends[0]);
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        execl("/usr/bin/env", "env", "-u", "GTEST_TOTAL_SHARDS", "-u", "GTEST_SHARD_INDEX", variable.c_str(), program,
              filter.c_str(), nullptr);
        _exit(127);
    }
    close(ends[1]);
}

void Twin::AwaitSecond() {
    if (line < 0) return;
    close(std::exchange(line, -1));
    int status = 0;
    if (IsFirst() && (waitpid(second, &status, 0) < 0 || status != 0))
        ADD_FAILURE() << "the second client failed, see above";
}

void Twin::Send(std::span<const std::byte> bytes) {
    if (send(line, bytes.data(), bytes.size(), MSG_NOSIGNAL) != std::ssize(bytes))
        throw std::runtime_error("the other client has ended");
}

void Twin::Receive(std::span<std::byte> bytes) {
    if (recv(line, bytes.data(), bytes.size(), MSG_WAITALL) != std::ssize(bytes))
        throw std::runtime_error("the other client has ended");
}
