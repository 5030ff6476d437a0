#pragma once
#include "game/tutorial/TutorialScripts.h"

class DCharQuest;
struct SkillTreeNode;
enum class TutorialTag : int;

/// The script of the main tutorial. Each step ends at the NPC who takes its quest, and the next one starts there.
class MainTutorialStepController final : public MainTutorialScript {
public:
    void Play(eTutorialStep step) override;
    void Play(PrologStep step, Action afterTalk) override;
    std::string ToString() const override;
    void AddEndStep(bool clear) override;

private:
    /// Temporarily changes a skill's level, and lends the player skill points.
    struct TutorialSkill {
        std::shared_ptr<SkillTreeNode> node;
        int level = 0, skillPoint = 0, enchantPoint = 0; // the original values

        void Init(std::shared_ptr<SkillTreeNode> lesson);
        void SetTutoLevel(int value);
        void RollBack();
    } tutoActiveSkill;

    // The steps. Each teaches only what isn't done yet (*Steps.cpp).

    void Control();
    void NpcAuto();
    void ItemEquip();
    void ItemEnchant();
    void SkillTree();
    void SkillBatch();
    void PetDraw();
    void PetEquip();
    void PetEnchant();
    void AutoHunt();
    void Gathering();
    void TutorialFinish();

    // Rows of the steps' tables.

    static Target HudButton(TutorialTag tag);
    void TalkIsOver(); // waits until the dialogue for accepting the quest, and the reward for a new level, have closed
    void AddTracking();
    void SetQuestFinished();
    void AddMsg(int text, float seconds = 0);
    void RemoveMsg();
    void AddPause(float seconds);
    void AddFadeIn(float seconds);
    void SetMoveState(bool canMove);
    void TutoNextStep(); // saves the step on the server
    void TutoNextStep(OfTopUI<void> afterEvent);
    void AddAutoQuest();
    void AddDelayQuestFinish();
    void AddDelayGathering();
    void AddNPCStep(int text);
    void OpenBag();
    void OpenPets();

    /// The player can't move while auto play leads the hero, so if something stops auto play, the step is restarted.
    Routine WatchAutoPlay();
    Routine watch;

    bool hasWaitedForPets = false;
    void StartQuestByTracker(int text);
    void OnQuestUpdate(const std::shared_ptr<DCharQuest>& quest, int countPos);
    void OnGathered();
    void ResetData() override;
    void ResetTutoUI() override;
    TutoState OnNoTarget() override;
};
