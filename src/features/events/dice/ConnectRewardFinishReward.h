#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class GiftSlots;
struct GiftData;

/// The reward for a lap around the dice board, with the lap's number.
class ConnectRewardFinishReward : public Component {
public:
    void Init(const GiftData& gift, int lap, bool isReceived);
    void NameFields(Fields& f) override;

private:
    Ref<GiftSlots> slot;
    Ref<CustomTextMesh> label;
};
