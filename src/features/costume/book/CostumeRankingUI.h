#pragma once
#include "features/pvp/ranking/RankingContentWindow.h"

/// The ranking of costume books, in the ranking window.
class CostumeRankingUI : public RankingContentWindow {
public:
    void Init() override;
    void Activate() override;
    void DeActivate() override;
    void NameFields(Fields& f) override;
};
