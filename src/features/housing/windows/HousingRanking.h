#pragma once
#include "engine/Component.h"
#include "engine/net/GSObject.h"

#include <vector>

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
class RankMark;

enum class HousingRankingType : int { HotList, Popularity };

/// A house in a ranking.
struct HousingRankingData {
    HousingRankingType rankingType{};
    // hasMyRoom: false if the player has no house, which the player's own row then says
    bool isMyRanking = false, hasMyRoom = true;
    int ranking = 0; // only for the ranking by likes; unknown in the player's own row
    int value = 0;   // deco points or likes
    std::string name;
    int uid = 0, cid = 0; // of the owner
    int houseSkinID = 0, bgSkinID = 0;
    std::string url;
};

/// Reads and sorts rankings.
namespace HousingRanking {

using Rows = std::vector<HousingRankingData>;

Rows ReadHotList(const Record& reply); // most points first

/// The loaded pages of the ranking by likes.
struct LikePages {
    static constexpr int PageSize = 20, MostPages = 10;
    Rows houses;
    int next = 1;
    bool isFinished = false;
    void Take(const Record& reply); // adds the next page
};
enum class Ties { First, Last }; // houses with equal likes share the first or the last rank of their group
void SortByLikes(Rows& rows, Ties ties);

} // namespace HousingRanking

/// A row of a ranking, with a button to visit the house.
class HousingRankingTemplate : public Component {
public:
    std::function<void(int uid, int cid, const std::string& name)> onEnterClicked;
    void SetData(const HousingRankingData& data);
    void NameFields(Fields& f) override;

private:
    void OnEnterButtonClicked();
    void BuyHouseButtonClicked();
    Ref<SceneObject> noHouseNotificationRoot, rankingInfoRoot;
    Ref<RankMark> rankShower;
    Ref<Kit2dSprite> gradeIcon;
    Ref<CustomTextMesh> nameText, value;
    Ref<SceneObject> houseSkinSlotPos, bgSkinSlotPos;
    Ref<CommonSlot> houseSkinSlot, bgSkinSlot;
    HousingRankingData rankingData;
};
