#pragma once
#include "engine/Vector.h"
#include "ground/core/util/HexColor.h"

#include <memory>
#include <optional>
#include <string>
#include <vector>

class ISlotShowableData;
class ItemDetailUIView;
struct PayType;

/// Draws one element of an ItemDetailUIView.
class ViewCommand {
public:
    virtual ~ViewCommand() = default;
    virtual void Excute(ItemDetailUIView& uiView) const = 0;
};
using ViewCommands = std::vector<std::unique_ptr<ViewCommand>>;

/// What an ItemDetailUIView shows: up to three tabs, and the elements of each.
class ItemDetailData {
public:
    virtual ~ItemDetailData() = default;
    virtual std::vector<std::string> GetTabNameList() const = 0;
    virtual ViewCommands GetViewCommands(int tab) const = 0;
};

// Commands.

struct ShowName : ViewCommand {
    explicit ShowName(std::string name) : name(std::move(name)) {}
    void Excute(ItemDetailUIView& uiView) const override;
    std::string name;
};

struct ShowSlot : ViewCommand {
    explicit ShowSlot(std::shared_ptr<ISlotShowableData> slotViewData) : slotViewData(std::move(slotViewData)) {}
    void Excute(ItemDetailUIView& uiView) const override;
    std::shared_ptr<ISlotShowableData> slotViewData;
};

/// A fact. Facts with the same `line`, counted from 0, are shown next to each other.
struct ShowSimpleDesc_KeyValue : ViewCommand {
    ShowSimpleDesc_KeyValue(uint8_t line, std::string key, std::string value)
        : line(line), key(std::move(key)), value(std::move(value)) {}
    void Excute(ItemDetailUIView& uiView) const override;
    uint8_t line;
    std::string key, value;
};

/// A text in the scrolling area, with sprites in the gaps that its markup leaves:
///     ShowDesc("[t]    [/t] Fire", 1).Size(20).Color(HexColor::Red).AddSprite(0, "c_icon_fire")
struct ShowDesc : ViewCommand {
    ShowDesc(std::string text, float space) : text(std::move(text)), space(space) {}
    ShowDesc& Size(int size);
    ShowDesc& Color(const std::optional<HexColor>& color);
    ShowDesc& AddSprite(int index, std::string spriteName);
    void Excute(ItemDetailUIView& uiView) const override;
    std::string text;
    float space; // space below the text
    std::vector<std::pair<int, std::string>> sprites;
};

/// One or two icons with labels, stacked above the rows that were added earlier.
struct ShowIconLabelPair : ViewCommand {
    struct Pair {
        std::string icon, label;
    };
    explicit ShowIconLabelPair(Pair first, std::optional<Pair> second = {})
        : first(std::move(first)), second(std::move(second)) {}
    void Excute(ItemDetailUIView& uiView) const override;
    Pair first;
    std::optional<Pair> second;
};

/// A price, stacked like the icon pairs.
struct ShowTokenNumber : ViewCommand {
    ShowTokenNumber(std::string name, const PayType* payType, int price)
        : name(std::move(name)), payType(payType), price(price) {}
    void Excute(ItemDetailUIView& uiView) const override;
    std::string name;
    const PayType* payType;
    int price;
};
