#pragma once
#include "engine/Ref.h"
#include "ground/ui/framework/steps/Process.h"

class TalkUINpcCutIn;
struct NpcTalkData;

/// The book of who stands on a talk's stage, and who is lit. Making a step changes the book at once: the step only
/// animates towards it, and may be dropped. Talker 0 is the player.
class ICutInAnimation {
public:
    using CutIn = Ref<TalkUINpcCutIn>;
    using Step = std::shared_ptr<Process>;
    virtual ~ICutInAnimation() = default;

    virtual void SetInitialTalkers(const std::vector<NpcTalkData>& talks) = 0; // shows at once
    virtual Step ExitTalker(const std::vector<int>& talkerIDs, float exitAnimationInterval) = 0;
    virtual Step EnterTalker(const NpcTalkData& talkData) = 0;
    virtual CutIn CutInOf(int talkerID) const = 0; // absent if it isn't on the stage
    virtual void ApplyCurStage() = 0;              // shows the book at once

    /// The player at one side, and at the other whichever NPC spoke last.
    static std::unique_ptr<ICutInAnimation> Side(CutIn player, CutIn npc);
    /// The NPCs in a centred row, as many as there are portraits.
    static std::unique_ptr<ICutInAnimation> Staged(std::vector<CutIn> cutIns);
};
