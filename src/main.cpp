#include "sample/launch/Launch.h"

#include <iostream>

int main(int count, char** arguments) try {
    Launch launch(LaunchOptions::Read({arguments + 1, arguments + count}));
    const bool opened = launch.OpenGame();
    return launch.Play() && opened ? 0 : 1;
} catch (const std::exception& error) {
    std::cerr << error.what() << '\n';
    return 1;
}
