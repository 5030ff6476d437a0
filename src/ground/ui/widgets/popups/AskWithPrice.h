#pragma once
#include <functional>
#include <string>

struct PayType;

/// Asks a yes/no question with the price below it.
void AskWithPrice(const std::string& question, int price, const PayType* payType, std::function<void()> onYes);
void AskWithPrice(int textId, int price, const PayType* payType, std::function<void()> onYes);
