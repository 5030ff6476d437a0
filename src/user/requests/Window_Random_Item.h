#pragma once
#include "ground/ui/framework/manager/UICreateData.h"

class UserItemData;

enum class RandomItem : int { Hair = 0, Face = 1 };

/// Opens the popup that chooses a random hairstyle or face.
struct Window_Random_Item : UICreateData {
    Window_Random_Item(RandomItem kind, std::shared_ptr<UserItemData> item, int rhf, bool isReconnect)
        : randItemKind(kind), randomItem(std::move(item)), rhf(rhf), isReconnect(isReconnect) {}
    RandomItem randItemKind;
    std::shared_ptr<UserItemData> randomItem;
    int rhf; // the chosen style, which the player still has to confirm
    bool isReconnect;
};
