/*
 * Starts a recorded battle, from bytes at hand or after a download. StartDownload runs Download,
 * which fetches the replay and, if they aren't saved yet, its tables, and hands both to
 * PlayBattleReplay. That unpacks the nested data step by step, gets the tables through TablesOf,
 * compares versions and only then goes to the battle stage. Empty tables mean that the saved ones
 * are to be used.
 */
#include "world/battle/BattleReplay.h"

#include "app/GameMain.h"
#include "core/BlockScreen.h"
#include "core/GameFlow.h"
#include "core/Param.h"
#include "core/PlayerMessage.h"
#include "core/QDebug.h"
#include "core/system/Gzip.h"
#include "data/shown/LocalizedText.h"
#include "engine/WebRequest.h"
#include "events/ClientEvents.h"
#include "net/Error.h"
#include "net/NetErrorHelper.h"
#include "net/ePACKET_ID.h"
#include "net/messages/BattleFiles.h"
#include "net/proto/BT_BATTLE.h"
#include "platform/servers/S3URL.h"
#include "world/battle/BattleAPI.h"
#include "world/battle/BattleManager.h"

namespace game {

static void Refuse(proto::Error error) {
    NetErrorHelper::ShowErrorMsg(ePACKET_ID::GS_MAIL_REPLAY_ACK, error);
}

// Returns the replay's tables, sent or saved earlier. Sent ones are saved, those of older battle engines are deleted.
static Nested<proto::BT_BATTLE_QDT_DATA> TablesOf(std::int64_t id, proto::Bytes sent) {
    const std::int64_t engine = BattleAPI::EngineVersion();
    if (sent.empty()) {
        Nested<proto::BT_BATTLE_QDT_DATA> kept = Util::LoadReplayQDTFile(engine, id);
        // A file that exists but can't be read is deleted. Download skips the tables while the
        // file exists, so it would otherwise not fetch them again.
        if (!kept && Util::ExistReplayQDTFile(engine, id)) Util::DeleteReplayQDTFile(engine, id);
        return kept;
    }
    Nested<proto::BT_BATTLE_QDT_DATA> tables(sent);
    // The tables are read before anything is deleted, so that unreadable ones don't cost the
    // player those saved earlier.
    if (tables) {
        Util::DeleteAllReplayQDTFolder(engine);
        Util::SaveReplayQDTFile(engine, id, tables.Bytes());
    }
    return tables;
}

void PlayBattleReplay(proto::Bytes replay, std::int64_t tablesID, proto::Bytes tables) {
    BattleEntry entry{.PlayerDBID = BattleManager::Info().ReplayHostUserID,
                      .ReplayMode = true,
                      .Replay = Nested<proto::INFO_COMBAT_REPLAY_DATA>(replay)};
    if (!entry.Replay) return Refuse(proto::Error::E_BATTLE_CANT_FIND_REPLAY);
    entry.EnterData = Nested<proto::BT_BATTLE_ENTER_DATA>(entry.Replay->BattleEnterData());
    const auto init = BattleManager::GetBattleInitData(entry);
    const auto* const combat = init ? init->InitData() : nullptr;
    if (!combat) {
        QDebug::LogError("initData is null");
        return Refuse(proto::Error::E_BATTLE_CANT_FIND_REPLAY);
    }
    const auto* const map = BattleManager::GetCommonBattleMapInfo(combat->CombatID());
    if (!map) {
        QDebug::LogError("CommonBattleMapInfo is null, {0}", ObjID(combat->CombatID()));
        return Refuse(proto::Error::E_BATTLE_CANT_FIND_REPLAY);
    }
    entry.ReplayQDT = TablesOf(tablesID, tables);
    if (!entry.ReplayQDT) {
        QDebug::LogError("qdtData is null");
        return Refuse(proto::Error::E_BATTLE_CANT_FIND_REPLAY_QDT);
    }
    // The battle is computed again from the replay, so the engine and the map must have the
    // versions it was recorded with. A mismatch is no broken replay and gets a message of its own.
    if (!BattleAPI::IsAvailable() || combat->BattleEngineVersion() != BattleAPI::EngineVersion() ||
        combat->BattleMapFileVersion() != map->MapVersion) {
        PlayerMessage::Toast(Util::Text("BATTLE_UI_REPLAY_VERSION_ERROR"));
        return;
    }
    GameFlow::GoTo(StageType::StageBattle, entry);
}

// Downloads

// `loaded` stays empty if the file doesn't exist or can't be unpacked.
static Routine Load(EnumAuthServerType servers, EnumReplayData kind, std::int64_t id, std::string_view extension,
                    std::shared_ptr<std::vector<std::uint8_t>> loaded) {
    const std::string root = S3URL::GetReplayRoot(servers, kind, BattleAPI::EngineVersion());
    engine::WebRequest request(root + "/" + std::to_string(id) + std::string(extension));
    request.patience = 15;  // the player can do nothing else meanwhile
    // No request is sent for such an ID, and `loaded` stays empty as after a failed download.
    if (id < 1) co_return;
    co_await request.send();
    if (!request.ok()) co_return;
    if (auto content = Util::GZipHelper::Decompress(request.bytes())) *loaded = std::move(*content);
}
static Routine Download(std::int64_t replayID, std::int64_t tablesID, EnumAuthServerType servers) {
    constexpr std::string_view kWaiting = "Replay";
    const auto isWaiting = [&] { return Util::GetIDsOfWaitingBlockScreen().contains(kWaiting); };
    Util::ShowWaitingBlockScreen(kWaiting);
    // Remembers whether the screen was really listed as waiting. Only then does its absence after
    // the downloads mean that something else has removed it.
    const bool wasWaiting = isWaiting();
    // Shared with the Load routines, so the buffers last as long as either side still uses them.
    const auto replay = std::make_shared<std::vector<std::uint8_t>>(),
               tables = std::make_shared<std::vector<std::uint8_t>>();
    co_await Load(servers, EnumReplayData::Battle, replayID, ".rplbattle", replay);
    // Without a replay the tables are of no use, and saved ones needn't be fetched again.
    if (!replay->empty() && !Util::ExistReplayQDTFile(BattleAPI::EngineVersion(), tablesID)) {
        co_await Load(servers, EnumReplayData::QDT, tablesID, ".rplqdt", tables);
    }
    if (wasWaiting && !isWaiting()) co_return;  // a lost connection has set the player free; he may be in a battle
    Util::HideWaitingBlockScreen(kWaiting);
    // A failed download is passed on as empty bytes too, so that the checks and messages stay in
    // one place.
    PlayBattleReplay(*replay, tablesID, *tables);
}
void BattleReplayManager::StartDownload(std::int64_t replayID, std::int64_t tablesID, EnumAuthServerType servers) {
    static RoutineHandle last;  // may still run after a lost connection
    // Stops the earlier download before the new one starts; otherwise both could finish and each
    // start a battle.
    last.stop();
    last = GameMain::Instance().run(Download(replayID, tablesID, servers));
}

}  // namespace game
