/*
 * Finds the table row for the first visit to the requested map and shows its picture, title and
 * gifts. Init fills everything while root is hidden, and OnFrame reveals it once the map process
 * is over. Init also calls OnFrame itself, so the window appears without a frame's delay if no map
 * is being processed.
 */
#include "game/Window.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/items/MakeData.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "ground/data/tables/maps/MapNames.h"
#include "ground/data/texts/FilledText.h"

/// Shows the rewards for the first visit to a town, with its picture and name.
class FirstVisitRewardUI : public OrvaneUIPopup {
public:
    void Init(const OpenRequest& data, bool) override {
        OrvaneUIPopup::Init(data, true);
        const int map = RequestAs<CreateData>(data).Get<int>("MAP_INDEX");
        const auto& rows = MakeDataManager::Instance()->GetMakeDataList();
        // For rows of this type, npc_id holds the index of the map, so both fields must match.
        const auto visit = std::ranges::find_if(rows, [=](const MakeData* row) {
            return row->make_type == MakeData::FirstVisitReward && row->npc_id == map;
        });
        // Without a matching row, only the label with the map's name is filled in.
        if (visit != rows.end()) Show(**visit);
        constexpr int namingText = 264148;
        rewardListLabel->SetText(FilledText(namingText, {{ReplacingValueType::MAP_NAME, CommonUtil::MapNameOf(map)}}));
        root->SetActive(false);
        OnFrame();
    }
    /// Appears after the loading screen has closed.
    void OnFrame() override {
        if (!root->ActiveSelf() && !GameSettingsManager::Instance()->IsDuringMapProcess()) root->SetActive(true);
    }
    void NameFields(Fields& f) override {
        OrvaneUIPopup::NameFields(f);
        f("root", root);
        f("bg", bg);
        f("ct", ct);
        f("rewards", rewards);
        f("rewardListLabel", rewardListLabel);
    }

private:
    void Show(const MakeData& visit) {
        // In these rows limit_id gives the name of the picture, as text.
        bg->SetSprite(TextOf(visit.limit_id));
        ct->SetText(cText::GetText(visit.make_name_id));
        std::vector<GiftData> gifts;
        // A row has a set of item columns that need not all be in use; those that aren't valid are
        // skipped and leave no gap in the gift list.
        for (const auto& column : visit.GetMatColumnInfoEnumerator())
            if (column.IsColumnValid())
                gifts.emplace_back(static_cast<uint8_t>(column.package_type), column.itemID, column.size);
        rewards->Show(gifts);
    }
    Ref<SceneObject> root;
    Ref<Kit2dSprite> bg;
    Ref<CustomTextMesh> ct, rewardListLabel;
    Ref<GiftSlots> rewards;
};

COMPONENT(FirstVisitRewardUI);
