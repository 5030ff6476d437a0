/*
 * Turns the command line into one Pack::Run call; a logged error is thrown, and like other
 * standard exceptions it ends in exit code 1.
 */
#include "engine/Log.h"
#include "tools/pack/Pack.h"

#include <filesystem>
#include <iostream>

int main(int count, char** arguments) try {
    if (count < 4) {
        std::cerr << "usage: pack TARGET CONVERTERS_LIBRARY ROOT...\n";
        return 2;
    }
    PlatformLog::SetReceiver([](LogKind kind, std::string_view text) {
        if (kind != LogKind::Information && kind != LogKind::Warning) throw std::runtime_error(std::string(text));
        std::cerr << text << '\n';
    });
    // A rebuilt library changes this text; a missing one throws here, before Run.
    const auto built = std::filesystem::last_write_time(arguments[2]).time_since_epoch().count();
    Pack::Run({{arguments + 3, arguments + count}, arguments[1], std::to_string(built)});
} catch (const std::exception& error) {
    std::cerr << "pack: error: " << error.what() << '\n';
    return 1;
}
