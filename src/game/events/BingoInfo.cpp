#include "game/events/BingoInfo.h"

#include "engine/net/GSObject.h"

void BingoInfo::Init(const GSObject& board) {
    *this = {};
    isInitialized = true;
    if (board.ContainsKey("3")) {
        const std::vector<uint8_t>& flags = board.GetByteArray("3")->Bytes;
        const auto claim = [&](size_t flag, int row, int col) {
            if (flag < flags.size() && flags[flag]) SetRewarded(row, col);
        };
        for (int line = 1; line <= Rows; line++) {
            claim(static_cast<size_t>(line - 1), 0, line);
            claim(static_cast<size_t>(Rows + line - 1), line, 0);
        }
        claim(2 * Rows, 0, 0);
    }
    for (size_t row = 0; row < registered.size(); row++) {
        const std::string key = "b" + std::to_string(row + 1);
        if (!board.ContainsKey(key)) continue;
        const std::vector<uint8_t>& counts = board.GetByteArray(key)->Bytes;
        std::copy_n(counts.begin(), std::min<size_t>(counts.size(), Columns), registered[row].begin());
    }
}

bool BingoInfo::IsInSafezone(int id) { return id > 0 && IdToRowCol(id).first < Rows; }

int BingoInfo::GetRegisterCount(int id) const {
    const auto [row, col] = IdToRowCol(id);
    return IsInSafezone(id) ? registered[static_cast<size_t>(row)][static_cast<size_t>(col)] : 0;
}

void BingoInfo::SetRegisterCount(int id, int more) {
    if (!IsInSafezone(id)) return;
    const auto [row, col] = IdToRowCol(id);
    uint8_t& count = registered[static_cast<size_t>(row)][static_cast<size_t>(col)];
    count = static_cast<uint8_t>(std::clamp(count + more, 0, Full));
}
