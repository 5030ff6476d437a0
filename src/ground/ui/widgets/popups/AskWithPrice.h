#pragma once
#include <functional>
#include <string>

struct PayType;

/// Asks with yes and no; the price stands below the question.
void AskWithPrice(const std::string& question, int price, const PayType* payType, std::function<void()> onYes);
void AskWithPrice(int textId, int price, const PayType* payType, std::function<void()> onYes);
