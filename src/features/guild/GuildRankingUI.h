#pragma once
#include "features/pvp/ranking/RankingContentWindow.h"

/// The ranking of guilds, in the ranking window.
class GuildRankingUI : public RankingContentWindow {
public:
    void Init() override;
    void Activate() override;
    void DeActivate() override;
    void NameFields(Fields& f) override;
};
