#pragma once
#include "features/looks/CostumeCatalogue.h"
#include "user/records/CostumeData.h"

/// The tabs of the costume book. NORMAL, PREMIUM and LIMIT are grades; MY has the sets with a registered costume.
enum class MainBtnType : int { NONE, NORMAL, PREMIUM, LIMIT, MY };

/// A set in a list of the costume book.
struct SetSlotInfo {
    std::string name;
    struct Piece {
        const ItemGameData* item;
        bool possessed; // whether the set's look is registered
    };
    std::vector<Piece> pieces;
};

/// A category of the costume book.
struct RenderInfo {
    int possesCnt = 0, maxCnt = 0; // number of costumes
    std::vector<SetSlotInfo> setInfo;
};

/// The contents of the costume book's lists, depending on the looks registered in it. The constructor computes all
/// categories.
class CostumeBookPages {
public:
    using Looks = std::map<int, CostumeData>; // the key is CostumeBookService::AppearKey
    explicit CostumeBookPages(Looks registered);

    /// The sets of a category; for the tab MY, `category` is a grade. Empty if there is no such category.
    const RenderInfo& Page(MainBtnType tab, int category) const;
    /// The categories of a grade, in table order.
    std::vector<int> Categories(MainBtnType tab) const { return catalogue.GetCategoryListByGrade(GradeOf(tab)); }
    /// The sets whose name, or the name of one of their items, contains the text.
    RenderInfo Search(const std::string& text) const { return MakeRenderList(catalogue.GetSetListByName(text)); }

    /// Null if the look isn't registered.
    const CostumeData* Registered(const ItemGameData& item) const;
    static E_COSTUME_GRADE GradeOf(MainBtnType tab); // ALL for tabs that aren't grades

private:
    RenderInfo MakeRenderList(const CostumeCatalogue::Sets& sets) const;

    CostumeCatalogue catalogue;
    Looks registered;
    std::map<std::pair<MainBtnType, int>, RenderInfo> pages;
};
