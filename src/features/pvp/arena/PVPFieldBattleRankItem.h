#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSlicedSprite;

/// A row in the live ranking of a melee.
class PVPFieldBattleRankItem : public Component {
public:
    int cid = 0, currentScore = 0, currentRank = 0; // currentRank: 0 until it is first set

    void Init(int newCid, const std::string& name, int point);
    void ShowRank(int rank);   // only changes the number
    bool UpdateRank(int rank); // also changes the row's look; returns whether the rank has changed
    float Height() const;      // of the visible background
    void NameFields(Fields& f) override;

private:
    Ref<Kit2dSlicedSprite> sprite, hightopBG, basicBG, playerBG; // the visible background, and the ones to choose from
    Ref<CustomTextMesh> rankText, nameText, pointText;
};
