#pragma once
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialScripts.h"

class NpcAutoSlot;
enum class eNPCEventType : int;

/// The scripts of the guides. Each guide explains a feature once; if it is interrupted, it will be shown again. Parts
/// of a window are identified by their names in the template: "rcvBtn", or "Info/Buy" for a "Buy" anywhere below an
/// "Info".
class GuideTutorialStepController final : public GuideTutorialScript {
public:
    void Play(eGuideTutorial step) override;
    // marks the guide as done, so that it isn't shown again; `clear` also ends it now
    void AddEndStep(bool clear) override;
    std::string ToString() const override;

private:
    /// A part of a window to highlight, with its explanation. `parentAnchor` is the corner of the part where the text's
    /// corner `helpAnchor` is placed.
    struct Help {
        const char* part;
        int text;
        HudAnchor parentAnchor, helpAnchor;
    };
    void AddHelp(const std::vector<Help>& parts);
    void AddFrames(int count); // waits for a number of frames
    /// For simple guides: a dialogue, the window, its parts, and optionally a final dialogue.
    void Explain(int talk, const UIControlType* window, const std::vector<Help>& parts, int lastTalk = 0);
    void AddPress(const char* part, const UIControlType* then = nullptr); // a button in the top window

    void Party();
    void Friend();
    void AddChoice(const UIControlType* older);
    void OpenBook(int talk, const char* card, const UIControlType* book);
    void Dungeon();
    void PetUpgrade();
    void BeautyShop();
    void Housing();
    void GoHome();
    void AddArrival(std::function<bool()> hasArrived);
    void AddPurchase();
    void FirstLevelLimitMainQuest();
    void ItemInventory();

    /// Makes the hero walk to an NPC of that kind in town, like the auto button. `AfterAction` is called when the
    /// destination has been chosen.
    void FindAutoNPC(int npc, eNPCEventType NPCType, Action AfterAction);
    void FindHousingNPC(Ref<NpcAutoSlot> npcSlot);
    void ResetData() override;
    bool NPCAUTO_FLAG = false; // whether the destination has been chosen
};
