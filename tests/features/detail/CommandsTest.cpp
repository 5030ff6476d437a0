#include "features/detail/ConsumableItemViewStrategy.h"
#include "features/detail/DetailPopupStatSlot.h"
#include "features/detail/commands/ItemDetailUIView.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/sets/PayType.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "tests/features/detail/DetailWorld.h"
#include "tests/user/PlayingCharacter.h"
#include "user/slots/ItemSlotShowableData.h"

namespace {

class DetailCommandsTest : public DetailWorld<PlayingCharacter> {
protected:
    /// Adds an instance of a template to the top window.
    template <class T>
    static Ref<T> Put(const char* path, Vector3 at) {
        const auto host = OrvaneUIManager::GetTopUIControlByUIView();
        const auto object = Instantiate(Resources::Load<SceneObject>(path), Ref(&host->Object()));
        object->SetLocalPosition(at);
        return object->GetInChildren<T>(true);
    }
};

struct Recipe : ItemDetailData {
    int texts;
    explicit Recipe(int texts) : texts(texts) {}
    std::vector<std::string> GetTabNameList() const override { return {"Recipe", "Drops"}; }
    ViewCommands GetViewCommands(int) const override {
        ViewCommands all;
        all.push_back(std::make_unique<ShowName>("Iron Sword"));
        all.push_back(std::make_unique<ShowSlot>(
            ItemSlotShowableData::GetSlotData(ItemDataManager::Instance()->GetItemData(1002))));
        all.push_back(std::make_unique<ShowSimpleDesc_KeyValue>(0, "Job", "Knight"));
        all.push_back(std::make_unique<ShowSimpleDesc_KeyValue>(0, "Level", "5"));
        all.push_back(std::make_unique<ShowSimpleDesc_KeyValue>(1, "Grade", "2"));
        for (int i = 0; i < texts; i++) {
            auto text =
                std::make_unique<ShowDesc>("[t]\u3000\u3000[/t] Needs " + std::to_string(i + 1) + " hours", 0.8f);
            text->Color(HexColor::Detail_Blue).AddSprite(0, "clock");
            all.push_back(std::move(text));
        }
        all.push_back(std::make_unique<ShowTokenNumber>("Price", PayType::ELLY, 1234567));
        all.push_back(std::make_unique<ShowIconLabelPair>(ShowIconLabelPair::Pair{"swords", "Dungeons"}));
        all.push_back(std::make_unique<ShowIconLabelPair>(ShowIconLabelPair::Pair{"shop", "Harl"},
                                                          ShowIconLabelPair::Pair{"market", "Market"}));
        return all;
    }
};

TEST_F(DetailCommandsTest, ViewShowsTheCommandsOfItsData) {
    const auto view = Put<ItemDetailUIView>("Detail/View", {0, -2, -5});
    view->Init();
    view->Show(Recipe(3));
    Picture("detail_commands");
    EXPECT_TRUE(Sees("1,234,567"));
    EXPECT_TRUE(Sees("Needs 3 hours"));
    EXPECT_FALSE(Sees("Third"));
    const int elements = static_cast<int>(view->Object().Tree(true).size());
    view->Show(Recipe(1)); // reuses the elements, and hides the rest
    EXPECT_FALSE(Sees("Needs 3 hours"));
    EXPECT_LE(static_cast<int>(view->Object().Tree(true).size()), elements);
}

TEST_F(DetailCommandsTest, MainButtonDependsOnTheItemsUse) {
    const auto button = Put<Kit2dUIItem>("Detail/Button", {0, 0, -5});
    const auto caption = button->Object().GetInChildren<CustomTextMesh>(true);
    const auto mask = SceneObject::Create("mask");
    ConsumableItemViewStrategyOpen open;
    open.SetDetailView(caption, button, mask);
    EXPECT_TRUE(Sees("Open"));
    ConsumableItemViewStrategyUse use;
    use.SetDetailView(caption, button, mask);
    EXPECT_TRUE(Sees("Use"));
    use.SetBlock(true);
    EXPECT_FALSE(Sees("Use"));
    EXPECT_TRUE(mask->ActiveSelf());
    use.SetBlock(false);
    EXPECT_TRUE(Sees("Use"));
    ConsumableItemViewStrategyNone().SetDetailView(caption, button, mask);
    EXPECT_FALSE(Sees("Use"));
}

TEST_F(DetailCommandsTest, StatRowsHaveThreeBackgroundColours) {
    using enum DetailPopupStatSlot::BG_COLOR;
    float y = 5;
    for (const auto color : {RED, GREEN, YELLOW})
        Put<DetailPopupStatSlot>("Detail/StatRow", {0, y -= 4, -5})->Init(color, "Critical", 12, "%");
    EXPECT_TRUE(Sees("12%"));
    Picture("detail_stats");
}

} // namespace
