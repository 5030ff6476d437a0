#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSlicedSprite;

/// A row of a melee's live ranking.
class PVPFieldBattleRankItem : public Component {
public:
    int cid = 0, currentScore = 0, currentRank = 0; // 0 before the first rank

    void Init(int newCid, const std::string& name, int point);
    void ShowRank(int rank);   // the number alone
    bool UpdateRank(int rank); // and the row's look by it; whether the rank has changed
    float Height() const;      // of the background that shows
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSlicedSprite> sprite, hightopBG, basicBG, playerBG; // the one that shows, and those to choose from
    Ref<CustomTextMesh> rankText, nameText, pointText;
};
