#pragma once
#include "features/looks/CostumeCatalogue.h"
#include "user/records/CostumeData.h"

/// The tabs of the costume book. The first three are grades; the last one has the sets with a registered costume.
enum class MainBtnType : int { NONE, NORMAL, PREMIUM, LIMIT, MY };

/// A set in a list of the costume book.
struct SetSlotInfo {
    std::string name;
    struct Piece {
        const ItemGameData* item;
        bool possessed; // its look is registered
    };
    std::vector<Piece> pieces;
};

/// A category of the costume book.
struct RenderInfo {
    int possesCnt = 0, maxCnt = 0; // of its pieces
    std::vector<SetSlotInfo> setInfo;
};

/// What the costume book lists for the looks that are registered in it. Making one works out every category.
class CostumeBookPages {
public:
    using Looks = std::map<int, CostumeData>; // by CostumeBookService::AppearKey
    explicit CostumeBookPages(Looks registered);

    /// A category of a grade's tab, or a grade of the tab MY. One that there isn't is empty.
    const RenderInfo& Page(MainBtnType tab, int category) const;
    /// The categories of a grade, in the order of the tables.
    std::vector<int> Categories(MainBtnType tab) const { return catalogue.GetCategoryListByGrade(GradeOf(tab)); }
    /// The sets whose name, or whose item's name, has that text.
    RenderInfo Search(const std::string& text) const { return MakeRenderList(catalogue.GetSetListByName(text)); }

    /// Null unless the look is registered.
    const CostumeData* Registered(const ItemGameData& item) const;
    static E_COSTUME_GRADE GradeOf(MainBtnType tab); // ALL for those that are none

private:
    RenderInfo MakeRenderList(const CostumeCatalogue::Sets& sets) const;

    CostumeCatalogue catalogue;
    Looks registered;
    std::map<std::pair<MainBtnType, int>, RenderInfo> pages;
};
