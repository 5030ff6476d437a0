#pragma once
#include "engine/DateTime.h"
#include "engine/net/GSObject.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/OrvaneUIPopup.h"
#include "ground/ui/widgets/lists/WrapContent.h"

class CustomTextMesh;
class GiftSlots;
class Kit2dSprite;
class Kit2dSlicedSprite;
struct PayType;

/// A past gacha draw.
struct GachaHistoryItem {
    std::string ProductTitle;
    const ::PayType* PayType = nullptr;
    int Value = 0; // the price, in the currency above
    DateTime TimeStamp;
    std::vector<GiftData> Infos; // only the goods that could be read
    int InfoCount = 0;           // the number of all goods

    static GachaHistoryItem Of(const Record& draw);
    void SetGoods(const std::string& text); // adds goods from a text of kinds and ids: "2:1001,4:30"
};

struct GachaHistoryRow {
    GachaHistoryItem item;
    int index = 0;
};

class GachaHistorySlot : public Component, public IWrapContentChild<GachaHistoryRow> {
public:
    Ref<Kit2dSlicedSprite> _backgroundSprite;
    Ref<CustomTextMesh> _titleText, _valueText, _timeStampText;
    Ref<Kit2dSprite> _iconSprite;
    void SetData(const GachaHistoryRow& row) override;
    void OnClickButton();
    void NameFields(Fields& f) override;

private:
    GachaHistoryItem _currentHistoryItem;
};

/// The account's past gacha draws, newest first.
class GachaHistoryUI : public OrvaneUIPopup {
public:
    Ref<WrapContent> _wrapContent;
    void SetScreen(const OpenRequest&) override;
    void Close() override;
    void NameFields(Fields& f) override;

private:
    void SetHistoryItems(const Record& reply);
    void EndLoading();
    RequestGuard guard;
    IWrapContentHelper<GachaHistorySlot, GachaHistoryRow> helper;
    bool isLoading = false;
};

class GachaHistoryDetailSlot : public Component, public IWrapContentChild<GiftData> {
public:
    Ref<GiftSlots> _slotPos;
    Ref<CustomTextMesh> _nameText;
    void SetData(const GiftData& info) override;
    void NameFields(Fields& f) override;
};

/// The prizes of a past draw. Open it with a CreateData that has the draw as "GACHA_HISTORY_ITEM".
class GachaHistoryDetailPopup : public OrvaneUIPopup {
public:
    Ref<CustomTextMesh> _titleText;
    Ref<WrapContent> _wrapContent;
    void SetScreen(const OpenRequest& data) override;
    void NameFields(Fields& f) override;

private:
    IWrapContentHelper<GachaHistoryDetailSlot, GiftData> helper;
};
