/*
 * Holds one block of battle tables together with its SHA1 digest, and gives the digest to the data
 * with which a battle is entered. Both ways in, the client's own tables and a set that arrives as
 * a message, end in Keep, so bytes and digest change together. EnterInfo makes the client's own
 * tables only if none are there yet.
 */
#include "world/battle/BattleDataManager.h"

#include <string>
#include <utility>

#include "core/QDebug.h"
#include "core/crypto/Cipher.h"
#include "net/messages/Nested.h"
#include "net/proto/BT_BATTLE.h"
#include "net/request/INFO_BATTLE.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleManager.h"
#include "world/battle/BattleTables.h"

namespace game {

void BattleDataManager::Keep(std::vector<std::uint8_t> data) {
    m_data = std::move(data);
    const std::string digest = Digest("SHA1", {reinterpret_cast<const char*>(m_data.data()), m_data.size()});
    m_digest.assign(digest.begin(), digest.end());
}

bool BattleDataManager::InitializeBattleData() {
    if (IsInitialized()) return false;
    Keep(MakeBattleTables());
    return true;
}

bool BattleDataManager::SetDataString(Bytes data) {
    const Nested<proto::BT_BATTLE_QDT_DATA> tables(data);
    if (!tables) return false;
    Keep({tables.Bytes().begin(), tables.Bytes().end()});
    return true;
}

const request::INFO_BATTLE_ENTER_DATA* BattleManager::EnterInfo() {
    if (!BattleAPI::IsAvailable()) return nullptr;
    BattleDataManager& tables = BattleDataManager::Instance();
    tables.InitializeBattleData();
    // Static, because the caller gets a pointer to it; each call overwrites what the last one
    // returned.
    static request::INFO_BATTLE_ENTER_DATA info;
    info = {.BattleEngineVersion = BattleAPI::EngineVersion(),
            .PauseCombatAI = {false, true},  // units move by themselves, skills wait for the player
            .DataCrypto = tables.GetBattleDataCrypto()};
    return &info;
}

}  // namespace game
