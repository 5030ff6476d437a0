#pragma once
#include "engine/Component.h"

#include <string>

class CustomTextMesh;
class Kit2dSlicedSprite;
class Kit2dSprite;

/// A climber of the tower. A touch tells more of that player.
class InfiniteTowerRankItem : public Component {
public:
    /// The time is in hundredths of a second. What is below 1 shows as "-".
    void SetRankData(int ranking, const std::string& nick, int cid, int uid, int floor, int time);
    void NameFields(Fields& f) override;

private:
    void OnClickDetail();
    Ref<Kit2dSlicedSprite> RankBackground;
    Ref<CustomTextMesh> RankText, NameText, FloorText, TimeText;
    Ref<Kit2dSprite> RankerSprite; // of the first three
    int uid = 0, cid = 0;
    std::string nick;
};
