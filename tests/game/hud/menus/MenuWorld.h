#pragma once
#include "game/hud/BattleFieldUI.h"
#include "tests/game/quest/QuestWorld.h"
#include "user/badges/InducingObject.h"

class MenuWorld : public QuestWorld {
protected:
    using QuestWorld::QuestWorld;
    using Badge = E_SHORTCUT_ORDER_TYPE;

    static BattleFieldUI& Hud() { return *BattleFieldUI::Instance(); }
    static bool AnyOpen() { return OrvaneUIManager::Instance()->IsActiveUIItem(); }
    /// Closes all windows, even those that the back key doesn't close.
    void CloseAll() {
        for (int i = 0; i < 5 && AnyOpen(); i++) {
            Back();
            Wait(0.05);
        }
        OrvaneUIManager::Instance()->CloseAllUIWithoutException();
        Wait(0.05);
    }
    template <class T>
    static Ref<T> Top() { return As<T>(OrvaneUIManager::GetTopUIControlByUIView()); }

    /// Whether the button with this name has a visible badge.
    static bool IsLit(const SceneObject& below, std::string_view button, std::string_view dot = "Badge") {
        for (SceneObject* each : below.Tree(false))
            if (each->name == button) return each->Find(dot)->ActiveSelf();
        throw std::logic_error("no button " + std::string(button));
    }
    void ExpectControlsFree() {
        for (const char* each : {"PadArea", "Jump", "Attack", "Pet1", "Pet2", "Pet3", "Menu", "Town", "Turn"})
            EXPECT_EQ(WhyNot(each), "") << each;
    }
};
