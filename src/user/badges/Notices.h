#pragma once
#include "ground/core/Hook.h"
#include "user/badges/NotificationInfo.h"

#include <memory>

class IOrvaneGoods;
struct GiftData;

// Messages that are shown over the field. If there is no HUD, they are dropped.

/// Shows a line at the top.
void TellInField(const std::string& text);
void TellInField(int textId);
/// Does the same, but if the notices' widget is inactive, the line waits until it is turned on.
void WarnInField(const std::string& text);
void WarnInField(int textId);

// Hooks for these functions (implemented in game/hud/NotificationUI.cpp) and for showing what the player has received
// (game/hud/notices/WindowAnswers.cpp).

inline constinit Hook<void(const std::string& text)> ShowSmallNotice;
inline constinit Hook<void(NotificationInfo notice)> AddNotice;
inline constinit Hook<void(const std::shared_ptr<IOrvaneGoods>& owned)> PutGain; // shown by the next ShowGains
inline constinit Hook<void(const std::string& title, float seconds)> ShowGains;
inline constinit Hook<void(const GiftData& gift, const std::string& title, float seconds)> ShowGain;
