#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class GiftSlots;
struct GiftData;

/// What a lap around the dice board gives, over the lap's number.
class ConnectRewardFinishReward : public Component {
public:
    void Init(const GiftData& gift, int lap, bool isReceived);
    void NameFields(Fields& f) override;

private:
    Ref<GiftSlots> slot;
    Ref<CustomTextMesh> label;
};
