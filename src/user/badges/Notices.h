#pragma once
#include "ground/core/Hook.h"
#include "user/badges/NotificationInfo.h"

#include <memory>

class IOrvaneGoods;
struct GiftData;

// Messages that are shown over the field. If the field's display doesn't exist, they are dropped.

/// Shows a line at the top.
void TellInField(const std::string& text);
void TellInField(int textId);
// The same for five seconds. It waits while notifications are off.
void WarnInField(const std::string& text);
void WarnInField(int textId);

// Hooks for these (implemented in game/hud/NotificationUI.cpp) and for gains (game/hud/notices/WindowAnswers.cpp).

inline constinit Hook<void(const std::string& text)> ShowSmallNotice;
inline constinit Hook<void(NotificationInfo notice)> AddNotice;
inline constinit Hook<void(const std::shared_ptr<IOrvaneGoods>& owned)> PutGain; // shown by the next ShowGains
inline constinit Hook<void(const std::string& title, float seconds)> ShowGains;
inline constinit Hook<void(const GiftData& gift, const std::string& title, float seconds)> ShowGain;
