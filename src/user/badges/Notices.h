#pragma once
#include "ground/core/FromAbove.h"
#include "user/badges/NotificationInfo.h"

#include <memory>

class IOrvaneGoods;
struct GiftData;

// What the player is told over the field. While its display isn't there, nobody is told.

/// A line at the top.
void TellInField(const std::string& text);
void TellInField(int textId);
// The same for five seconds; it waits while notices are off.
void WarnInField(const std::string& text);
void WarnInField(int textId);

// What the display does for these (game/hud/NotificationUI.cpp), and for gains (game/hud/notices/WindowAnswers.cpp).

inline constinit FromAbove<void(const std::string& text)> ShowSmallNotice;
inline constinit FromAbove<void(NotificationInfo notice)> AddNotice;
inline constinit FromAbove<void(const std::shared_ptr<IOrvaneGoods>& owned)> PutGain; // the next ShowGains shows it
inline constinit FromAbove<void(const std::string& title, float seconds)> ShowGains;
inline constinit FromAbove<void(const GiftData& gift, const std::string& title, float seconds)> ShowGain;
