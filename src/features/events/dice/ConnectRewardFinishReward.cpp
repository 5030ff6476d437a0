#include "features/events/dice/ConnectRewardFinishReward.h"

#include "game/Window.h"
#include "ground/data/texts/FilledText.h"
#include "user/slots/lists/GiftSlots.h"

COMPONENT(ConnectRewardFinishReward);

static constexpr int LapNumberText = 262891;

void ConnectRewardFinishReward::NameFields(Fields& f) {
    f("slot", slot);
    f("label", label);
}

void ConnectRewardFinishReward::Init(const GiftData& gift, int lap, bool isReceived) {
    slot->Show(std::vector{gift});
    slot->Slots().front()->SetSelect(isReceived);
    label->SetText(FilledText(LapNumberText, {{ReplacingValueType::COUNT, lap}}));
    label->SetColor(isReceived ? Color{1, 0.85f, 0.2f, 1} : Color{1, 1, 1, 1});
}
