#pragma once
#include "features/pvp/ranking/RankingContentWindow.h"

/// The ranking of houses, in the ranking window.
class MyRoomRankingUI : public RankingContentWindow {
public:
    void Init() override;
    void Activate() override;
    void DeActivate() override;
    void NameFields(Fields& f) override;
};
