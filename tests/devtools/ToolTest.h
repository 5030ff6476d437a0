#pragma once
#include "devtools/Tools.h"
#include "devtools/Workbench.h"
#include "engine/Scene.h"
#include "engine/models/Animation.h"
#include "sample/server/field/Veteran.h"
#include "sample/services/SamplePhone.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/LoggedErrors.h"

/*
Plays the tool that the test is named after, and takes its picture at the end:

    TEST_F(StageTool, icons) {
        Tap("IconFinding");
        EXPECT_EQ(...);
    }

A tool without such a test fails ToolsTest.
*/
template <class World>
class ToolTest : public World {
protected:
    static std::string Name() { return testing::UnitTest::GetInstance()->current_test_info()->name(); }
    void Start() {
        tool = Workbench::Open(*FindTool(Name()));
        this->Wait(0.1);
    }
    void TearDown() override {
        for (const auto& each : Scene::FindAll<Animation>())
            each->alwaysAnimate = true; // no camera has seen them so far
        if (!this->HasFatalFailure()) this->Picture("tool_" + Name(), exceptNodes);
    }
    void Fold() { this->Tap("FieldsPanel/Title"); } // or unfold
    template <class T>
    T& The() { // component of the tool
        return *tool->GetInChildren<T>();
    }

    Ref<SceneObject> tool;
    std::vector<std::string> exceptNodes; // whose faults the picture bears
};

/// On an empty stage.
class StageTool : public ToolTest<Playing<SampleWorld>> {
protected:
    void SetUp() override {
        UseScreen(1280, 720);
        Start();
    }
    SamplePhone phone;
};

/// In the field, with the hero of ./play --veteran.
class FieldTool : public ToolTest<FieldTest> {
protected:
    void SetUp() override {
        Join(Veteran());
        Start();
        exceptNodes = {"FieldsPanel", "BattleFieldUI"}; // the panel covers some of the display
    }
};
