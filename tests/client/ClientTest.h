#pragma once
#include "engine/device/Files.h"
#include "engine/draw/Picture.h"

#include <filesystem>
#include <gmock/gmock.h>
#include <sys/wait.h>

/// Runs the real programs, without a display.
class ClientTest : public testing::Test {
protected:
    ClientTest() { std::filesystem::create_directories(temporary); }
    ~ClientTest() override { std::filesystem::remove_all(folder); }

    /// Runs a shell command that can call the programs by name, and returns its exit code.
    int Run(const std::string& command) {
        const std::string programs = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        const std::string line = "export PATH='" + programs + "':$PATH TMPDIR='" + temporary + "' OWN='" + folder +
                                 "'; unset TEST_TMPDIR; (" + command + ") >\"$OWN/output\" 2>&1";
        const int status = std::system(line.c_str());
        output = ReadFile(folder + "/output");
        return WEXITSTATUS(status);
    }

    Picture Shot(const std::string& name) { return Picture::FromPng(ReadFile(folder + "/" + name + ".png")); }

    const std::string folder = testing::TempDir() + "ClientTest", temporary = folder + "/temporary";
    std::string output;
};
