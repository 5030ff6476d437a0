#include "game/npc/talk/views/CutInAnimation.h"

#include "game/npc/talk/views/TalkUINpcCutIn.h"
#include "game/npc/talk/views/TimedProcess.h"
#include "ground/data/tables/npcs/NpcTalkData.h"

#include <algorithm>
#include <optional>

namespace {

using CutIn = ICutInAnimation::CutIn;
using Step = ICutInAnimation::Step;
using Line = std::optional<NpcTalkData>;
using enum TalkUINpcCutIn::State;

constexpr float AnimationTime = 0.3f;
constexpr int ThePlayer = 0, Nobody = -1;

/// Sets the portrait's state and, if there is a line, its picture.
void SetLook(const CutIn& cutIn, TalkUINpcCutIn::State state, const Line& line = {}, float time = 0) {
    if (line) cutIn->SetCutIn(*line);
    cutIn->SetState(state, time);
}

Step SetCutInState(CutIn cutIn, TalkUINpcCutIn::State state, const Line& line = {}, float time = AnimationTime) {
    return TimedProcess::Of([=] { SetLook(cutIn, state, line, time); }, [=] { SetLook(cutIn, state, line); }, time);
}

Step MoveCutIn(CutIn cutIn, float to, float time) {
    return TimedProcess::Of([=] { cutIn->SetLocalPos(to, time); }, [=] { cutIn->SetLocalPos(to, 0); }, time);
}

Step Together(Processes steps) { return std::make_shared<ParallelProcess>(std::move(steps)); }
Step Skip() { return TimedProcess::Of({}); }

/// Adds an exit that starts one interval after the previous one.
void AddExit(Processes& exits, CutIn cutIn, float interval) {
    const float delay = exits.empty() ? 0 : static_cast<float>(exits.size()) * interval;
    const auto exit =
        std::make_shared<SequenceProcess>(Processes{std::make_shared<DelayProcess>(delay), SetCutInState(cutIn, Hide)});
    exit->performanceHint = SequenceProcess::ImmediateStart;
    exits.push_back(exit);
}

class SideCutInAnimation : public ICutInAnimation {
public:
    SideCutInAnimation(CutIn playerCutIn, CutIn npcCutIn) : player{playerCutIn, {}}, npc{npcCutIn, {}} {}

    void SetInitialTalkers(const std::vector<NpcTalkData>& talks) override {
        curHighlightedTalker = Nobody;
        player.line = npc.line = std::nullopt;
        for (const NpcTalkData& line : talks)
            if (Place& place = PlaceOf(line.TalkerID); !place.line) place.line = line;
        ApplyCurStage();
    }

    Step ExitTalker(const std::vector<int>& talkerIDs, float interval) override {
        Processes exits;
        for (const int id : talkerIDs) {
            Place& place = PlaceOf(id);
            if (!place.line) continue;
            // otherwise the talker's next line would be spoken by a hidden portrait
            if (IsLit(place)) curHighlightedTalker = Nobody;
            place.line.reset();
            AddExit(exits, place.cutIn, interval);
        }
        return Together(exits);
    }

    Step EnterTalker(const NpcTalkData& talkData) override {
        if (std::exchange(curHighlightedTalker, talkData.TalkerID) == talkData.TalkerID) return Skip();
        Place &speaker = PlaceOf(talkData.TalkerID), &listener = &speaker == &player ? npc : player;
        speaker.line = talkData;
        return Together({SetCutInState(speaker.cutIn, Highlighted, talkData),
                         SetCutInState(listener.cutIn, listener.line ? Show : Hide)});
    }

    CutIn CutInOf(int talkerID) const override {
        const Place& place = talkerID == ThePlayer ? player : npc;
        return place.line && place.line->TalkerID == talkerID ? place.cutIn : nullptr;
    }

    void ApplyCurStage() override {
        for (const Place* place : {&player, &npc})
            SetLook(place->cutIn, !place->line ? Hide : IsLit(*place) ? Highlighted : Show, place->line);
    }

private:
    struct Place {
        CutIn cutIn;
        Line line; // the displayed line; empty if there is no talker here
    };
    Place& PlaceOf(int talkerID) { return talkerID == ThePlayer ? player : npc; }
    bool IsLit(const Place& place) const { return place.line->TalkerID == curHighlightedTalker; }

    Place player, npc;
    int curHighlightedTalker = Nobody;
};

class JapanCutInAnimation : public ICutInAnimation {
public:
    explicit JapanCutInAnimation(std::vector<CutIn> cutIns) : cutIns(std::move(cutIns)) {}

    void SetInitialTalkers(const std::vector<NpcTalkData>& talks) override {
        enterOrder = 0;
        highlightedTalker = Nobody;
        stageInfo.clear();
        for (const NpcTalkData& line : talks)
            if (line.TalkerID != ThePlayer && !CutInOf(line.TalkerID) && FreeCutIn())
                stageInfo.push_back({FreeCutIn(), enterOrder++, line});
        ApplyCurStage();
    }

    Step ExitTalker(const std::vector<int>& talkerIDs, float interval) override {
        Processes steps;
        for (const int id : talkerIDs) {
            if (id == ThePlayer) continue;
            if (id == highlightedTalker) highlightedTalker = Nobody;
            const auto entry = Find(id);
            if (entry == stageInfo.end()) continue;
            AddExit(steps, entry->cutIn, interval);
            stageInfo.erase(entry);
        }
        if (steps.empty()) return Skip();
        for (size_t i = 0; i < stageInfo.size(); i++)
            steps.push_back(MoveCutIn(stageInfo[i].cutIn, RowPosition(i), AnimationTime));
        return Together(steps);
    }

    Step EnterTalker(const NpcTalkData& talkData) override {
        const int id = talkData.TalkerID;
        const bool speaksAgain = std::exchange(highlightedTalker, id) == id;
        if (id == ThePlayer) return speaksAgain ? Skip() : Rearrange(false);

        auto entry = Find(id);
        const bool wasThere = entry != stageInfo.end(), isNew = !wasThere && FreeCutIn();
        if (isNew) entry = stageInfo.insert(stageInfo.end(), {FreeCutIn(), 0, {}});
        else if (!wasThere) entry = std::ranges::min_element(stageInfo, {}, &StageCutInInfo::enterOrder);
        const StageCutInInfo speaker = *entry = {entry->cutIn, enterOrder++, talkData};
        if (stageInfo.size() == 3) { // the speaker moves to the middle
            stageInfo.erase(entry);
            stageInfo.insert(stageInfo.begin() + 1, speaker);
        }
        return wasThere && speaksAgain ? SetCutInState(speaker.cutIn, Highlighted, talkData, 0) : Rearrange(isNew);
    }

    CutIn CutInOf(int talkerID) const override {
        const auto entry = std::ranges::find(stageInfo, talkerID, &StageCutInInfo::TalkerID);
        return entry == stageInfo.end() ? nullptr : entry->cutIn;
    }

    void ApplyCurStage() override {
        for (const CutIn& each : cutIns) SetLook(each, Hide);
        for (size_t i = 0; i < stageInfo.size(); i++) {
            const StageCutInInfo& entry = stageInfo[i];
            entry.cutIn->SetLocalPos(RowPosition(i), 0);
            SetLook(entry.cutIn, entry.TalkerID() == highlightedTalker ? Highlighted : Show, entry.talkData);
        }
    }

private:
    struct StageCutInInfo {
        CutIn cutIn;
        int enterOrder; // when the talker last entered or spoke
        NpcTalkData talkData;
        int TalkerID() const { return talkData.TalkerID; }
    };
    using Stage = std::vector<StageCutInInfo>;

    Stage::iterator Find(int talkerID) { return std::ranges::find(stageInfo, talkerID, &StageCutInInfo::TalkerID); }

    CutIn FreeCutIn() const {
        for (const CutIn& each : cutIns)
            if (!std::ranges::count(stageInfo, each, &StageCutInInfo::cutIn)) return each;
        return nullptr;
    }

    float RowPosition(size_t i) const {
        constexpr float nPCInterval = 50;
        return (static_cast<float>(i) - static_cast<float>(stageInfo.size() - 1) / 2) * nPCInterval;
    }

    /// All portraits slide to their new places, but a new one appears directly at its place.
    Step Rearrange(bool speakerIsNew) const {
        Processes steps;
        for (size_t i = 0; i < stageInfo.size(); i++) {
            const StageCutInInfo& entry = stageInfo[i];
            const bool speaks = entry.TalkerID() == highlightedTalker;
            steps.push_back(MoveCutIn(entry.cutIn, RowPosition(i), speaks && speakerIsNew ? 0 : AnimationTime));
            steps.push_back(speaks ? SetCutInState(entry.cutIn, Highlighted, entry.talkData)
                                   : SetCutInState(entry.cutIn, Show));
        }
        return Together(steps);
    }

    std::vector<CutIn> cutIns;
    Stage stageInfo; // from left to right
    int enterOrder = 0, highlightedTalker = Nobody;
};

} // namespace

std::unique_ptr<ICutInAnimation> ICutInAnimation::Side(CutIn player, CutIn npc) {
    return std::make_unique<SideCutInAnimation>(player, npc);
}

std::unique_ptr<ICutInAnimation> ICutInAnimation::Staged(std::vector<CutIn> cutIns) {
    return std::make_unique<JapanCutInAnimation>(std::move(cutIns));
}
