#pragma once
#include "user/items/ItemConsumer.h"

// What works on the character that uses it.

class BuffItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

/// Improves the health too, and takes its time to digest.
class FoodItemConsumer : public BuffItemConsumer {
public:
    bool CanUse() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};

class SkillEnchantItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

class SkilTreeResetItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

class BluDiaEarnedItem : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

class MainCharacterChangeItem : public ItemConsumer {
public:
    bool CanUse() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};

// The popup in which the item is used hears of what was drawn.

class RandomHairItemConsumer : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
    void OnConsume(bool isSuccess, const ResultCode* code) override;
};

class RandomFaceItemConsumer : public RandomHairItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};
