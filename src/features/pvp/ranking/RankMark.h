#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// The place in a ranking, for a row of any of them: the first three get a medal and a background of their own.
///     "rankMark": {"like": "Public/UI/POPUP/ranking/RankMark"}, and f("rankMark", rankMark);
/// It stands anywhere in the row, whose sprite it changes.
class RankMark : public Component {
public:
    static constexpr int NotRanked = -1;
    int textId = 0; // says the places from 4 on, by "{rank}"; 0 gives the plain number
    void Show(int ranking);
    /// The player's own row keeps the plain background. One that isn't ranked shows "-".
    void ShowOwn(int ranking);
    void NameFields(Fields& f) override;

private:
    Kit2dSlicedSprite& Background() const; // the row's
    Ref<SceneObject> normalRank, topRank;
    Ref<CustomTextMesh> normalRankTMesh, topRankTMesh;
    Ref<Kit2dSprite> topRankSprite;
};
