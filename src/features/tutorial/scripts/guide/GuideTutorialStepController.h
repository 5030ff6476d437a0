#pragma once
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialScripts.h"

class NpcAutoSlot;
enum class eNPCEventType : int;

/// The scripts of the guides. Each leads through a feature once; what ends it early leaves it to be shown again.
/// They know a window's parts by the names that its template gives them: "rcvBtn", or "Info/Buy" for a "Buy" anywhere
/// below an "Info".
class GuideTutorialStepController final : public GuideTutorialScript {
public:
    void Play(eGuideTutorial step) override;
    void AddEndStep(bool clear) override; // done; without `clear` it plays on
    std::string ToString() const override;

private:
    /// A part that is framed, and what is said about it; the corner of the part at which the text's own corner lies.
    struct Help {
        const char* part;
        int text;
        HudAnchor parentAnchor, helpAnchor;
    };
    void AddHelp(const std::vector<Help>& parts);
    void AddFrames(int count); // that pass
    /// For what needs nothing more: a talk, the open window, its parts, and perhaps a last word.
    void Explain(int talk, const UIControlType* window, const std::vector<Help>& parts, int lastTalk = 0);
    void AddPress(const char* part, const UIControlType* then = nullptr); // of the top window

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

    /// Walks to one of the town's NPCs of that kind, as the auto button does; `AfterAction` runs once the way is
    /// chosen.
    void FindAutoNPC(int npc, eNPCEventType NPCType, Action AfterAction);
    void FindHousingNPC(Ref<NpcAutoSlot> npcSlot);
    void ResetData() override;
    bool NPCAUTO_FLAG = false; // the way is chosen
};
