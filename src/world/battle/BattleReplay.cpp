#include "world/battle/BattleReplay.h"

#include "app/StageManager.h"
#include "core/QDebug.h"
#include "data/shown/LocalizedText.h"
#include "events/ClientEvents.h"
#include "net/Error.h"
#include "net/ePACKET_ID.h"
#include "net/messages/BattleFiles.h"
#include "net/proto/BT_BATTLE.h"
#include "ui/messages/NetErrorHelper.h"
#include "ui/messages/ToastMessage.h"
#include "world/BattleManager.h"
#include "world/battle/BattleAPI.h"

namespace game {

// Kept for the next replay of that time; those of an older battle engine are of no use.
static Nested<proto::BT_BATTLE_QDT_DATA> TablesOf(std::int64_t id, proto::Bytes sent) {
    const std::int64_t engine = BattleAPI::EngineVersion();
    if (sent.empty()) {
        Nested<proto::BT_BATTLE_QDT_DATA> kept = Util::LoadReplayQDTFile(engine, id);
        if (!kept && Util::ExistReplayQDTFile(engine, id)) Util::DeleteReplayQDTFile(engine, id);
        return kept;
    }
    Nested<proto::BT_BATTLE_QDT_DATA> tables(sent);
    if (tables) {
        Util::DeleteAllReplayQDTFolder(0);
        Util::SaveReplayQDTFile(engine, id, tables.Bytes());
    }
    return tables;
}

void PlayBattleReplay(proto::Bytes replay, std::int64_t tablesID, proto::Bytes tables) {
    BattleEntry entry{.PlayerDBID = BattleManager::Info().ReplayHostUserID,
                      .ReplayMode = true,
                      .Replay = Nested<proto::INFO_COMBAT_REPLAY_DATA>(replay)};
    if (!entry.Replay) return;
    entry.EnterData = Nested<proto::BT_BATTLE_ENTER_DATA>(entry.Replay->BattleEnterData());
    const auto init = BattleManager::GetBattleInitData(entry);
    const auto* const combat = init ? init->InitData() : nullptr;
    if (!combat) {
        QDebug::LogError("initData is null");
        return;
    }
    const auto* const map = BattleManager::GetCommonBattleMapInfo(combat->CombatID());
    if (!map) {
        QDebug::LogError("CommonBattleMapInfo is null, {0}", ObjID(combat->CombatID()));
        return;
    }
    if (!BattleAPI::IsAvailable() || combat->BattleEngineVersion() != BattleAPI::EngineVersion() ||
        combat->BattleMapFileVersion() != map->MapVersion) {
        ToastMessage::Show(Util::Text("BATTLE_UI_REPLAY_VERSION_ERROR"));
        return;
    }
    entry.ReplayQDT = TablesOf(tablesID, tables);
    if (!entry.ReplayQDT) {
        QDebug::LogError("qdtData is null");
        NetErrorHelper::ShowErrorMsg(ePACKET_ID::GS_MAIL_REPLAY_ACK, proto::Error::E_BATTLE_CANT_FIND_REPLAY_QDT);
        return;
    }
    StageManager::ChangeStage(StageType::StageBattle, entry);
}

}  // namespace game
