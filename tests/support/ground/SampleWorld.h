#pragma once
#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/device/AppFolders.h"
#include "ground/core/FromAbove.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/edition/ProjectType.h"
#include "ground/core/settings/UserGameSettings.h"
#include "sample/files/SampleData.h"
#include "tests/support/ground/LoggedErrors.h"

#include <filesystem>
#include <gmock/gmock.h>

/// Keeps from the tests what the game does by itself at its start.
inline constinit FromAbove<void()> QuietTheGame;
/// What passes over the field, and would stand on some pictures and not on others.
inline constinit FromAbove<Ref<SceneObject>()> PassingNotices;

/// A run in English, with the clock held, in which the bundles are loaded and every table manager has read the sample
/// world (sample/data/README.md). OnlineTest adds the server.
class SampleWorld : public testing::Test {
protected:
    struct Start {
        std::optional<ProjectType> edition; // else the client's own
        bool installed = true;              // false: as at the very first start, with no language chosen and no data
    };
    SampleWorld() : SampleWorld(Start{{}, true}) {}
    explicit SampleWorld(const Start& start);
    ~SampleWorld() override;

    /// One frame, that much later.
    virtual void Frame(double seconds = 0);
    /// The app ends, and starts anew at that date on the same phone. What is done in between finds no run.
    void StartAgain(long long utcMilliseconds, const std::function<void()>& between);

    const Start start;

private:
    void Prepare();
    struct Folder {
        std::string path;
        Folder();
        ~Folder();
    } saves; // it outlasts the run, which saves as it ends

protected:
    const std::string& folder = saves.path;
    Engine engine;
};
