/*
 * Declares the item consumers for a rename, which builds its own request, and a gender change,
 * which only handles the reply.
 */
#pragma once
#include "user/items/ItemConsumer.h"

/// The new name comes in the context.
class CharacterNameChangeItem : public ItemConsumer {
public:
    void SendRequest() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};

class GenderChangeItem : public ItemConsumer {
public:
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode* code) override;
};
