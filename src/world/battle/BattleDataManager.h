// The tables that battles are computed from: the battle library gets their bytes, the server a digest of them. They are
// made once from the data tables, and replaced when a battle brings its own.
#pragma once
#include <cstdint>
#include <span>
#include <vector>

#include "core/TSingleton.h"

namespace game {

class BattleDataManager final : public TSingleton<BattleDataManager> {
public:
    using Bytes = std::span<const std::uint8_t>;

    bool IsInitialized() const { return !m_data.empty(); }
    bool InitializeBattleData();     // false: the tables were there already
    bool SetDataString(Bytes data);  // a BT_BATTLE_QDT_DATA; false: it is damaged, and nothing changes
    Bytes GetBattleDataBuffer() const { return m_data; }
    Bytes GetBattleDataCrypto() const { return m_digest; }

private:
    friend TSingleton;
    BattleDataManager() = default;
    void Keep(std::vector<std::uint8_t> data);

    std::vector<std::uint8_t> m_data, m_digest;
};

}  // namespace game
