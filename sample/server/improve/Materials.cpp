#include "sample/server/improve/Materials.h"

#include "ground/data/tables/items/MakeData.h"

void Remove(OwnedCharacter& character, int64_t serial) {
    character.items.remove_if([=](const OwnedItem& item) { return item.serial == serial; });
}

void TakeMaterials(OwnedCharacter& character, int makeId, const Request& request, int times, int64_t target) {
    const auto& recipes = SampleTable<&MakeData::make_id>();
    const MakeData* recipe = recipes.Find(makeId);
    if (!recipe) throw Refused{ResultCode::NOT_EXISTS};
    const auto stacks = request.ContainsKey("2") ? request.GetLongArray("2") : std::vector<int64_t>();
    const auto isGroupMember = [](int group, int item) {
        return std::ranges::any_of(SampleTable<&MakeData::make_id>().Rows(), [=](const MakeData& row) {
            return row.make_type == MakeData::GroupMember && row.quest_complete_id == group && row.item_id_0 == item;
        });
    };
    std::map<int64_t, int> taken; // count by stack
    const auto take = [&](const OwnedItem& item, int count) {
        if (item.position > ITEM_POS::COS_INVEN || item.serial == target) throw Refused{ResultCode::NOT_VALUE};
        taken[item.serial] += count;
    };
    int index = 0; // the material's number in the request: the client skips invalid columns
    for (const auto& column : recipe->GetMatColumnInfoEnumerator()) {
        if (!column.IsColumnValid()) continue;
        const std::string key = std::to_string(index++);
        if (column.UseGroupMaterialPool()) {
            if (!request.ContainsKey("p") || !request.GetGSObject("p")->ContainsKey(key))
                throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
            const OwnedItem& picked = character.Item(request.GetGSObject("p")->GetLong(key));
            if (!isGroupMember(column.itemID, picked.id) || taken[picked.serial]) throw Refused{ResultCode::NOT_VALUE};
            take(picked, picked.Pieces());
            continue;
        }
        int left = column.size * times;
        for (const int64_t serial : stacks) {
            const OwnedItem& stack = character.Item(serial);
            const int used = stack.id == column.itemID ? std::min(left, stack.Pieces() - taken[serial]) : 0;
            if (used > 0) {
                take(stack, used);
                left -= used;
            }
        }
        if (left > 0) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    }
    for (const auto& [serial, count] : taken) character.UseUp(character.Item(serial), count);
}

void TakeFrom(OwnedCharacter& character, const std::vector<int64_t>& serials, int itemId, int count) {
    std::vector<OwnedItem*> stacks;
    int held = 0;
    for (const int64_t serial : serials) {
        OwnedItem& stack = character.Item(serial);
        if (stack.id != itemId || std::ranges::count(stacks, &stack)) throw Refused{ResultCode::NOT_VALUE};
        stacks.push_back(&stack);
        held += stack.Pieces();
    }
    if (held < count) throw Refused{ResultCode::NOT_ENOUGHT_COUNT};
    for (OwnedItem* stack : stacks) {
        const int taken = std::min(count, stack->Pieces());
        count -= taken;
        character.UseUp(*stack, taken);
    }
}
