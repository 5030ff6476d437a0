#pragma once

class User;

/// Counts a gained weapon, armour or accessory for achievements. Pay does so by itself; what comes into the bag in
/// another way is counted where it does, if the client counts it.
void CountItem(User& user, int itemId);
