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
    bool isMyRanking = false, hasMyRoom = true; // without a house the own row says so
    int ranking = 0;                            // only by likes
    int value = 0;                              // deco points or likes
    std::string name;
    int uid = 0, cid = 0; // the owner
    int houseSkinID = 0, bgSkinID = 0;
    std::string url;
};

/// What the server tells, and what follows from it.
namespace HousingRanking {

using Rows = std::vector<HousingRankingData>;

Rows ReadHotList(const Record& reply); // the most points first

/// The ranking by likes, as far as its pages have come.
struct LikePages {
    static constexpr int PageSize = 20, MostPages = 10;
    Rows houses;
    int next = 1;
    bool isFinished = false;
    void Take(const Record& reply); // the next one
};
enum class Ties { First, Last }; // equal likes share the first place of their group, or its last
void SortByLikes(Rows& rows, Ties ties);

} // namespace HousingRanking

/// Its line, with a button that leads to the house.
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
