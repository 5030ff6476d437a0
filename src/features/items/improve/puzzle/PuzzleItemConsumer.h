#pragma once
#include "user/items/ItemConsumer.h"

#include <optional>
#include <stdexcept>

/// Which socket a piece has improved, and by how much.
struct PuzzleEnchantResult {
    int PuzzleIndex = 0, Value = 0;
};

/// Why a piece couldn't be used.
struct CannotUsePuzzleException : std::runtime_error {
    enum class Type : int {
        AlreadyEnchantedOtherPuzzle,
        MaxLevel,
        NotMatchedType,
        FailResultCode,
        WrongIndex,
        LockedPuzzle
    };
    explicit CannotUsePuzzleException(Type type) : runtime_error("The socket piece can't be used"), ErrorType(type) {}
    Type ErrorType;
};

/// Uses a piece on the item in its context: a socket improves, or the piece breaks. Start it with PuzzleEnchant.
class PuzzleItemConsumer : public ItemConsumer {
public:
    using Pair = std::pair<Item, Item>; // PuzzleItemConsumerInfo: the piece, and the item to use it on
    using Callback = std::function<void(std::optional<CannotUsePuzzleException>, std::optional<PuzzleEnchantResult>)>;

    void SendRequest() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};
