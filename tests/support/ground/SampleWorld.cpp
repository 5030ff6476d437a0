#include "tests/support/ground/SampleWorld.h"

#include "engine/Workers.h"
#include "engine/draw/Screen.h"
#include "sample/files/SampleBundles.h"
#include "tests/support/ground/Edition.h"
#include "tests/support/ground/GivenDate.h"
#include "tests/support/ground/GivenEdition.h"
#include "tests/support/ground/GivenScreen.h"

#include <unistd.h>

SampleWorld::Folder::Folder() : path(testing::TempDir() + "SampleWorld" + std::to_string(getpid())) {}
SampleWorld::Folder::~Folder() { std::filesystem::remove_all(path); }

SampleWorld::SampleWorld(const Start& start) : start(start) {
    Clock::Hold(GivenDate(), GivenZone());
    Prepare();
}

void SampleWorld::StartAgain(long long utcMilliseconds, const std::function<void()>& between) {
    engine.~Engine();
    between();
    new (&engine) Engine;
    Clock::Hold(utcMilliseconds, GivenZone());
    Prepare();
}

void SampleWorld::Prepare() {
    Screen::Resize(GivenScreen().longer, GivenScreen().shorter);
    AppFolders::Set("", folder);
    if (const char* hours = std::getenv("AGE")) { // simulates a game that has been running for this long
        const double seconds = std::atof(hours) * 3600;
        Clock::Hold(GivenDate() - std::llround(seconds * 1000), GivenZone());
        Clock::Advance(seconds);
        engine.Frame();
    }
    QuietTheGame();
    if (const auto edition = start.edition ? start.edition : GivenEdition()) SetEdition(*edition);
    if (!start.installed) return;
    Workers::StayOnMainThread(); // so that pictures and models load in the same frame on every machine
    UserGameSettings::SetLanguageSetting(2);
    CustomConfig::LoadDefault();
    SampleBundles::Mount();
    SampleData::Load();
}

SampleWorld::~SampleWorld() = default;

void SampleWorld::Frame(double seconds) {
    Clock::Advance(seconds);
    engine.Frame();
}
