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
Tests the developer tool that the test is named after, and takes its picture at the end:

    TEST_F(StageTool, icons) {
        Tap("IconFinding");
        EXPECT_EQ(...);
    }

ToolsTest fails if a tool has no such test.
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
            each->alwaysAnimate = true; // no camera has drawn them yet
        if (!this->HasFatalFailure()) this->Picture("tool_" + Name(), exceptNodes);
    }
    void Fold() { this->Tap("FieldsPanel/Title"); } // also unfolds
    template <class T>
    T& The() { // returns a component of the tool
        return *tool->GetInChildren<T>();
    }

    Ref<SceneObject> tool;
    std::vector<std::string> exceptNodes; // not checked for faults in the picture
};

/// For tools that need only an empty stage.
class StageTool : public ToolTest<Playing<SampleWorld>> {
protected:
    void SetUp() override {
        UseScreen(1280, 720);
        Start();
    }
    SamplePhone phone;
};

/// For tools that work in the field, with the hero of `./play --veteran`.
class FieldTool : public ToolTest<FieldTest> {
protected:
    void SetUp() override {
        Join(Veteran());
        Start();
        exceptNodes = {"FieldsPanel", "BattleFieldUI"}; // the panel covers part of the HUD
    }
};
