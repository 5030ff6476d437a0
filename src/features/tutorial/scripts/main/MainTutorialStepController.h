#pragma once
#include "game/tutorial/TutorialScripts.h"

class DCharQuest;
struct SkillTreeNode;
enum class TutorialTag : int;

/// The script of the main tutorial. Each step ends at the NPC who takes its quest, and waits there for the next one.
class MainTutorialStepController final : public MainTutorialScript {
public:
    void Play(eTutorialStep step) override;
    void Play(PrologStep step, Action afterTalk) override;
    std::string ToString() const override;
    void AddEndStep(bool clear) override;

private:
    /// A skill that is shown with another level, and points that are lent for the lesson.
    struct TutorialSkill {
        std::shared_ptr<SkillTreeNode> node;
        int level = 0, skillPoint = 0, enchantPoint = 0; // the player's own

        void Init(std::shared_ptr<SkillTreeNode> lesson);
        void SetTutoLevel(int value);
        void RollBack();
    } tutoActiveSkill;

    // The steps. Each teaches only what isn't done yet. (Steps*.cpp).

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

    // Rows of their tables.

    static Target HudButton(TutorialTag tag);
    void TalkIsOver(); // the one in which the quest was accepted; and the card of a level that it brought has gone
    void AddTracking();
    void SetQuestFinished();
    void AddMsg(int text, float seconds = 0);
    void RemoveMsg();
    void AddPause(float seconds);
    void AddFadeIn(float seconds);
    void SetMoveState(bool canMove);
    void TutoNextStep(); // saves it
    void TutoNextStep(OfTopUI<void> afterEvent);
    void AddAutoQuest();
    void AddDelayQuestFinish();
    void AddDelayGathering();
    void AddNPCStep(int text);
    void OpenBag();
    void OpenPets();

    /// Whoever is led by auto play can't steer, so the step begins anew if something has ended it.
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
