#pragma once
#include "engine/Component.h"

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// Shows the position in any ranking. The first three have a medal and their own background.
///     "rankMark": {"like": "Public/UI/POPUP/ranking/RankMark"}, and f("rankMark", rankMark);
/// It can be anywhere in the row, and changes the row's sprite.
class RankMark : public Component {
public:
    static constexpr int NotRanked = -1, Unknown = -2; // shown as "-" and as nothing
    int textId = 0; // text for ranks from 4 on, with "{rank}"; 0: only the number
    void Show(int ranking);
    /// For the player's own row, which always has the plain background.
    void ShowOwn(int ranking);
    void NameFields(Fields& f) override;

private:
    Kit2dSlicedSprite& Background() const; // the row's background
    Ref<SceneObject> normalRank, topRank;
    Ref<CustomTextMesh> normalRankTMesh, topRankTMesh;
    Ref<Kit2dSprite> topRankSprite;
};
