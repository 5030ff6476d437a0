#pragma once
#include "engine/Ref.h"
#include "ground/ui/framework/steps/Process.h"

class TalkUINpcCutIn;
struct NpcTalkData;

/// Keeps track of which talkers are on the stage, and who is highlighted. Creating a step updates this state
/// immediately; the step itself only plays the animation, and may be dropped. Talker 0 is the player.
class ICutInAnimation {
public:
    using CutIn = Ref<TalkUINpcCutIn>;
    using Step = std::shared_ptr<Process>;
    virtual ~ICutInAnimation() = default;

    virtual void SetInitialTalkers(const std::vector<NpcTalkData>& talks) = 0; // without animation
    virtual Step ExitTalker(const std::vector<int>& talkerIDs, float exitAnimationInterval) = 0;
    virtual Step EnterTalker(const NpcTalkData& talkData) = 0;
    virtual CutIn CutInOf(int talkerID) const = 0; // null if not on the stage
    virtual void ApplyCurStage() = 0;              // shows the current state without animation

    /// Shows the player on one side, and the NPC who spoke last on the other.
    static std::unique_ptr<ICutInAnimation> Side(CutIn player, CutIn npc);
    /// Shows the NPCs in a centred row, at most as many as there are portraits.
    static std::unique_ptr<ICutInAnimation> Staged(std::vector<CutIn> cutIns);
};
