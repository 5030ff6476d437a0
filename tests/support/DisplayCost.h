#pragma once
#include "engine/draw/DrawStats.h"
#include "engine/draw/Screen.h"
#include "game/hud/BattleFieldUI.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/support/FieldTest.h"

/// Measures the cost of the HUD in a town where nothing happens.
class DisplayCost : public FieldTest {
public:
    static constexpr int MostDrawCalls = 25;

    DisplayCost() {
        Join({.level = 9, .gold = 12480});
        Wait(6);
    }

    int AddedDrawCalls() {
        Screen::Open({.width = 1280, .height = 720, .visible = false});
        Frame(0);
        const int with = drawStats.drawCalls;
        BattleFieldUI::Instance()->HideBattleFieldContainer();
        Frame(0);
        const int without = drawStats.drawCalls;
        Screen::Close();
        BattleFieldUI::Instance()->ShowBattleFieldContainer();
        return with - without;
    }

    int TextsRebuiltIn(double seconds) {
        const int before = CustomTextMesh::RebuildCount();
        Wait(seconds);
        return CustomTextMesh::RebuildCount() - before;
    }
};
