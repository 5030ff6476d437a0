/*
 * Provides the paths of the app's folders. Installed files and packaged bundles are looked for
 * beside the program, though Set can replace the former. The persistent folder is chosen on first
 * use unless Set came before, and the cache lies inside it, so it moves along.
 */
#include "engine/device/AppFolders.h"

#include "engine/PerRun.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>
#include <filesystem>

static PerRun<std::string> assets, persistent;

static std::string BesideTheProgram(const char* name) {
    // On Linux this link leads to the running program, so the result doesn't depend on the working
    // directory.
    static const std::string folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    return folder + "/" + name;
}

std::string AppFolders::Assets() { return assets->empty() ? BesideTheProgram("assets") : *assets; }
std::string AppFolders::Packaged() { return BesideTheProgram("bundles"); }

std::string AppFolders::Persistent() {
    if (persistent->empty()) {
        // SDL's path ends with a slash, which is removed below, and must be freed with SDL_free.
        char* path = SDL_GetPrefPath("", "client");
        *persistent = path ? path : "saved";
        SDL_free(path);
        while (persistent->size() > 1 && persistent->back() == '/') persistent->pop_back();
    }
    std::error_code ignored; // ignored, as writing a file there will report the error
    std::filesystem::create_directories(*persistent, ignored);
    return *persistent;
}

std::string AppFolders::TemporaryCache() {
    const std::string path = Persistent() + "/cache";
    std::error_code ignored;
    std::filesystem::create_directories(path, ignored);
    return path;
}

void AppFolders::Set(std::string newAssets, std::string newPersistent) {
    if (!newAssets.empty()) *assets = std::move(newAssets);
    if (!newPersistent.empty()) *persistent = std::move(newPersistent);
}
