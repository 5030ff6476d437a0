#pragma once

class User;

/// Counts a new weapon, armour or accessory for achievements. Pay does this automatically. Call it for items that
/// arrive in other ways, if the client counts them.
void CountItem(User& user, int itemId);
