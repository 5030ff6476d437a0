#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

class UserItemData;

enum class RandomItem : int { Hair = 0, Face = 1 };

/// Opens the popup in which chance gives a hair or a face.
struct Window_Random_Item : UICreateData {
    Window_Random_Item(RandomItem kind, std::shared_ptr<UserItemData> item, int rhf, bool isReconnect)
        : randItemKind(kind), randomItem(std::move(item)), rhf(rhf), isReconnect(isReconnect) {}
    RandomItem randItemKind;
    std::shared_ptr<UserItemData> randomItem;
    int rhf; // what was drawn and waits to be confirmed
    bool isReconnect;
};
