#pragma once
#include "user/items/ItemConsumer.h"

#include <optional>
#include <stdexcept>

/// The socket that a piece has raised, and by how much.
struct PuzzleEnchantResult {
    int PuzzleIndex = 0, Value = 0;
};

/// Why a piece wasn't used, or came to nothing.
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

/// Uses a piece on the item that its context names: a socket rises, or the piece breaks. Start it by PuzzleEnchant.
class PuzzleItemConsumer : public ItemConsumer {
public:
    using Pair = std::pair<Item, Item>; // PuzzleItemConsumerInfo: the piece, and the item that it goes into
    using Callback = std::function<void(std::optional<CannotUsePuzzleException>, std::optional<PuzzleEnchantResult>)>;

    void SendRequest() override;
    void OnReceieve(bool isSuccess, const Reply& reply, const ResultCode*) override;
};
