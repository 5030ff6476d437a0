#pragma once
#include "engine/Component.h"

#include <string>

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// A player in the tower's ranking. Tapping it shows more about that player.
class InfiniteTowerRankItem : public Component {
public:
    /// `time` is in hundredths of a second; numbers below 1 are shown as "-".
    void SetRankData(int ranking, const std::string& nick, int cid, int uid, int floor, int time);
    void NameFields(Fields& f) override;

private:
    void OnClickDetail();
    Ref<Kit2dSlicedSprite> RankBackground;
    Ref<CustomTextMesh> RankText, NameText, FloorText, TimeText;
    Ref<Kit2dSprite> RankerSprite; // shown only for the first three ranks
    int uid = 0, cid = 0;
    std::string nick;
};
