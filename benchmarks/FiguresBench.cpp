// Frames with running figures, all visible. Four times as many figures may take at most 8 times as long.
#include "benchmarks/ProcessorTime.h"
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/device/AppFolders.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/Screen.h"
#include "engine/models/Animation.h"
#include "game/character/model/CharacterGenerator.h"
#include "ground/core/config/CustomConfig.h"
#include "sample/files/SampleBundles.h"
#include "sample/files/SampleData.h"
#include "user/character/UserCharacterData.h"

#include <benchmark/benchmark.h>
#include <filesystem>

namespace {

// Sets up a game with a hidden screen and a camera, to which figures can only be added, so smaller
// crowds must be measured first.
struct Crowd {
    Engine engine;
    int count = 0;

    Crowd() {
        // Game time then advances through Clock::Advance() below, by the same step however long a
        // frame really takes.
        Clock::Hold();
        AppFolders::Set("", std::filesystem::temp_directory_path() / "FiguresBench");
        CustomConfig::LoadDefault();
        SampleBundles::Mount();
        SampleData::Load();
        Screen::Open({.width = 854, .height = 480, .visible = false});
        const auto camera = SceneObject::Create("camera")->Add<Camera>();
        camera->Object().SetLocalPosition({4, 2.4f, -10});
        camera->orthographicSize = 2.67f;
    }

    // Takes the total wanted: GrowTo(40) after GrowTo(10) adds 30 figures, and a smaller number
    // adds none.
    void GrowTo(int wanted) {
        for (; count < wanted; count++) {
            const UserCharacterData person(JobBaseType::KNIGHT, count % 2 ? GenderType::FEMALE : GenderType::MALE);
            // Ten figures stand in a row. Number 23 gets x = 3 * 0.9 = 2.7 and y = 2 * 1.2 = 2.4;
            // forty reach from 0 to 8.1 and from 0 to 3.6, around the camera's centre.
            const Vector3 place{static_cast<float>(count % 10) * 0.9f, static_cast<float>(count / 10) * 1.2f, 0};
            const auto animation =
                CharacterGenerator::CreateCharacterAndBuildData(person, nullptr, place)->characterAnimation;
            animation->AddClip(CharacterGenerator::Instance()->GetAnimationClip("Std_Run_Ohs_Kni"), "run");
            animation->Play("run");
        }
    }

    /// Waits for the finished picture, as the driver may still be drawing when Frame() returns.
    double SecondsAFrame() {
        constexpr int turns = 5, frames = 10;
        double least = INFINITY;
        // Runs six turns but counts five, as turn 0 also pays for what new figures do only once.
        for (int turn = 0; turn <= turns; turn++) {
            const double start = SecondsOfAllThreads();
            for (int i = 0; i < frames; i++) {
                Clock::Advance(1.0 / 60);
                engine.Frame();
            }
            // Taken once per turn and inside the measured time, so its cost is spread over ten
            // frames.
            Screen::Shot();
            if (turn > 0) least = std::min(least, SecondsOfAllThreads() - start);
        }
        return least / frames;
    }
};

void FortyFiguresAgainstTen(benchmark::State& state) {
    for (auto _ : state) {
        Crowd crowd;
        crowd.GrowTo(10);
        const double ten = crowd.SecondsAFrame();
        crowd.GrowTo(40);
        const double forty = crowd.SecondsAFrame();
        state.SetIterationTime(forty);
        state.counters["times ten"] = forty / ten;
        // Read after the last measurement, so it tells the draw calls with 40 figures.
        state.counters["draw calls"] = drawStats.drawCalls;
        // If ten figures take 2 ms, forty may take 16 ms; proportional growth would give 8 ms,
        // quadratic growth 32 ms.
        if (forty > 8 * ten) state.SkipWithError("40 figures cost more than 8 times 10");
    }
}
BENCHMARK(FortyFiguresAgainstTen)->Iterations(1)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
