/*
 * Takes the player into a battle and out again, and passes on how it ended. The entry notice
 * builds a BattleEntry and changes the stage behind a screen fade. A result is matched with the
 * battle on screen: if they agree, the battle's windows close and a result window opens, otherwise
 * the outcome of an ordinary battle goes out as jobs and events. When an answer fails or a result
 * window can't open, LeaveBattle leads the player back, so that he isn't left in a finished
 * battle.
 */
#include "core/FieldMove.h"
#include "core/GameFlow.h"
#include "core/Param.h"
#include "core/QDebug.h"
#include "core/SceneChangeManager.h"
#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "events/BattleEvents.h"
#include "events/ClientEvents.h"
#include "events/PlayEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/BattleJobs.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/base/BuildingContainer.h"
#include "model/base/FirstContentsContainer.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "model/field/PrivatePawnContainer.h"
#include "model/missions/MissionContainer.h"
#include "model/missions/SuppressionContainer.h"
#include "model/troops/DepartureMemory.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Take.h"
#include "net/proto/BT_BATTLE.h"
#include "net/proto/GS_BATTLE.h"
#include "net/proto/GS_EXPLORE.h"
#include "net/proto/GS_OPERATIONCENTER.h"
#include "net/proto/GS_SUPPRESSION.h"
#include "net/proto/INFO_FIELD.h"
#include "net/proto/INFO_FIRST.h"
#include "requests/FunnelLog.h"
#include "ui/battles/GUI_BattleResult.h"
#include "ui/battles/GUI_SuppressionBattleResult.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "world/battle/BattleManager.h"
#include "world/field/FieldTaskViews.h"
#include "world/field/WOFViewBattleTroop.h"

namespace game {

// Entering a battle, or going back when that fails

static void BackIntoGame() {
    // A player who is in the game already stays where he is. Only one who isn't is sent to his
    // territory.
    if (!GameFlow::IsInGame()) GameFlow::GoTo(StageType::StageTerritory);
}
void OnRecvHandle::GS_BATTLE_ENTER_ACK(const proto::GS_BATTLE_ENTER_ACK*, const IPACKET_ERROR* error) {
    // Handles just the failure. On success BT_BATTLE_ENTER_NFY changes the stage.
    if (NetErrorHelper::ShowErrorMsg(error)) BackIntoGame();
}
void OnRecvHandle::BT_BATTLE_ENTER_NFY(const proto::BT_BATTLE_ENTER_NFY* message, const IPACKET_ERROR* error) {
    if (NetErrorHelper::ShowErrorMsg(error)) {
        // Ends a screen change that may be under way, before the player is sent back.
        SceneChangeManager::CloseAll_ScreenChange();
        return BackIntoGame();
    }
    if (!message) return;
    const BattleEntry entry{.PlayerDBID = User::UserID(),
                            .EnterData = Nested<proto::BT_BATTLE_ENTER_DATA>(message->EnterData())};
    const auto init = BattleManager::GetBattleInitData(entry);
    // Both steps may yield null. The loading picture's KIND is then 0, and the battle is entered
    // all the same.
    const auto* const combat = init ? init->InitData() : nullptr;
    // The stage changes in the middle of the fade, out of the player's sight. The callback keeps
    // its own copy of the entry, as it may run after this handler has returned.
    SceneChangeManager::PlayScreenFadeInOut(
        {.m_MiddleCB = [entry] { GameFlow::GoTo(StageType::StageBattle, entry); },
         .m_eTargetStage = StageType::StageBattle,  // blocks touches until the battle begins
         .m_LoadingTextureKIND = combat ? static_cast<std::int64_t>(ObjID(combat->StoryID()).KIND()) : 0});
}

// The answer may come when the player has left the battle already, or sees its result, which leads him back.
static void LeaveBattle() {
    if (GameFlow::IsAt(StageType::StageBattle) && !BattleManager::HasResult()) GameFlow::GoBack();
}
void OnRecvHandle::GS_BATTLE_ORDER_ACK(const proto::GS_BATTLE_ORDER_ACK*, const IPACKET_ERROR* error) {
    // Comes before the error check, so that a refused order counts as answered too.
    BattleManager::OnOrderHeard();
    NetErrorHelper::ShowErrorMsg(error);
    // Only these two errors mean that the battle no longer exists. After any other the player sees
    // the message and fights on.
    const bool isGone =
        Is(error, proto::Error::E_BATTLE_INVALID_BATTLE) || Is(error, proto::Error::E_BATTLE_CANT_FIND_BATTLE);
    if (isGone) LeaveBattle();
}
void OnRecvHandle::GS_BATTLE_FINISH_ACK(const proto::GS_BATTLE_FINISH_ACK*, const IPACKET_ERROR* error) {
    NetErrorHelper::ShowErrorMsg(error);
    if (error) LeaveBattle();  // no result will come, and the battle's windows are closed already
}
void OnRecvHandle::GS_BATTLE_CANCEL_ACK(const proto::GS_BATTLE_CANCEL_ACK*, const IPACKET_ERROR* error) {
    // A failed cancel is treated like a failed finish. That handler doesn't use its message, so
    // null will do.
    GS_BATTLE_FINISH_ACK(nullptr, error);
}

void OnRecvHandle::BT_BATTLE_SIMPLE_PROGRESS_NFY(const proto::BT_BATTLE_SIMPLE_PROGRESS_NFY& message) {
    WOFViewBattleTroop* const march = FieldTaskViews::FindTroop(message.FieldTaskID());
    // The march may not be on the map, and then its progress has nowhere to be shown.
    if (march) march->troop->SetBattleProgress(message.AttackerHpRatio(), message.DefenderHpRatio());
}

// Results

static bool IsOnScreen(const proto::INFO_FIELD_BATTLE_RESULT& result) {
    // Being in a battle isn't enough: the result of another march can arrive during a fight, so
    // the field task has to match as well.
    return GameFlow::IsAt(StageType::StageBattle) && BattleManager::Info().FieldWorkID == ObjID(result.FieldTaskID());
}

static void ShowResult(const proto::INFO_FIELD_BATTLE_RESULT& result, BATTLE_FINISHI_RESULT shown) {
    const EnumBattle battle = BattleManager::BattleType();
    // District battles get no result window from here, and the player isn't led back either.
    if (battle == EnumBattle::BATTLE_DISTRICT) return;
    if (battle == EnumBattle::BATTLE_EXPLORE) {  // explore battles end with GS_EXPLORE_BATTLE_RESULT_NFY
        QDebug::LogError("GS_BATTLE_FINISH_NFY - BATTLE_EXPLORE");
        return;
    }
    if (battle == EnumBattle::BATTLE_TEST) {
        // A test battle passes only the winning side to the window, and skips the record and the
        // growth guide.
        if (!Open<GUI_BattleResult>({.winner = static_cast<TeamSide>(result.WinSide())})) LeaveBattle();
        return;
    }
    if (battle == EnumBattle::BATTLE_FORGOTTON_LAB && shown.bWin) SquadAutoRegist::Set(result);
    shown.BattleType = battle;
    // The second entry is read, so the list must hold at least two. With fewer, RemainHP keeps the
    // value it had.
    if (result.RemainHP().size() >= 2) shown.RemainHP = result.RemainHP()[1];
    BattleManager::CloseBattleUI();
    // Read before the record is moved into the window, since `shown` must not be relied on
    // afterwards.
    const bool won = shown.bWin;
    // The player usually leaves the battle from this window.
    if (!Open<GUI_BattleResult>({.record = std::move(shown)})) LeaveBattle();
    // Queued after a defeat whether or not the window opened.
    if (!won) SubSequentJobManager::Push(SubSequentJob_GrowthGuide{});
}
static void TellResult(const proto::INFO_FIELD_BATTLE_RESULT& result, const BATTLE_FINISHI_RESULT& told) {
    // Only a victory over a monster is logged, and only the first one also queues a job with its
    // reward.
    if (told.bWin && told.FirstID.Category() == EnumCategory::Monster) {
        if (told.bFirstKill) SubSequentJobManager::Push(SubSequentJob_FirstKill{told.FirstID, told.FirstReward});
        Util::SendFunnelLog(told.FirstID);
    }
    // Raised for defeats and for other opponents too, so that listeners hear how each squad told
    // of here has fared.
    Raise(BATTLE_FINISH_RESULT_SQUAD{ObjID(result.FieldTaskID()), told.bWin});
}
// Logs a defeat during the mission that teaches the player to fight.
static void LogDefeat() {
    constexpr std::int64_t kMission = 8024, kLog = 302180;
    const auto mission = User::MissionContainer().Find([](const MissionObj& one) { return one.KIND() == kMission; });
    // Once the mission is done, or before it has begun, a defeat isn't logged.
    if (mission && mission->State == EnumMissionState::MissionProcessing) Util::SendFunnelLog(kLog, {1});
}
// The server tells a first victory again after a lost connection, as the player may have missed it.
static bool IsKnown(const BATTLE_FINISHI_RESULT& result) {
    if (!result.bFirstKill || result.FirstID.Category() != EnumCategory::Monster) return false;
    // insert() tells by `second` whether the ID is new. The first notice adds it and gives false,
    // a repeated one finds it and gives true. Asking thus also records the ID, so this may be
    // called just once per notice.
    return !User::FirstContentsContainer().ToldFirstKills.insert(result.FirstID.ContentID()).second;
}
void OnRecvHandle::GS_BATTLE_FINISH_NFY(const proto::GS_BATTLE_FINISH_NFY& message) {
    const auto* const result = message.BattleResult();
    if (!result) {
        QDebug::LogError("pkt.BattleResult is null");
        return;
    }
    const BATTLE_FINISHI_RESULT shown(*result, message.ClientCheckSum(), message.ServerCheckSum());
    // A repeated first victory ends here, before any window, job, log or record. It has to stand
    // ahead of these steps, or the player would be told twice.
    if (IsKnown(shown)) return;
    if (!shown.bWin) LogDefeat();
    if (IsOnScreen(*result)) {
        ShowResult(*result, shown);
    } else {
        TellResult(*result, shown);
    }
    // Done for both branches, after the result has been shown or told.
    User::FirstContentsContainer().Upsert(result->FirstContents());
}

// Explore battles

void OnRecvHandle::GS_EXPLORE_BATTLE_START_ACK(const proto::GS_EXPLORE_BATTLE_START_ACK* message,
                                               const IPACKET_ERROR* error) {
    if (NetErrorHelper::ShowErrorMsg(error)) return SceneChangeManager::CloseAll_ScreenChange();
    if (message) Store(message->Asset(), message->Item(), message->NewMark());
}
void OnRecvHandle::GS_EXPLORE_TUTORIAL_BATTLE_COMPLETE_ACK(
    const proto::GS_EXPLORE_TUTORIAL_BATTLE_COMPLETE_ACK* message, const IPACKET_ERROR* error) {
    // Shows the error and leaves the battle if there was one. The building is stored independently
    // of that.
    GS_BATTLE_FINISH_ACK(nullptr, error);
    if (message) User::BuildingContainer().Upsert(message->Building());
}
void OnRecvHandle::GS_EXPLORE_BATTLE_CONTINUE_ACK(const proto::GS_EXPLORE_BATTLE_CONTINUE_ACK& message) {
    User::BuildingContainer().Upsert(message.Building());
    // An empty ID means that no suppression battle is waiting, so there is no notice about
    // returning to one.
    if (User::SuppressionContainer().FieldTaskID.IsEmpty()) return;
    ToastMessage::Show(Util::Text("COMMON_UI_BATTLE_RECONNECTION_NOTICE"));
}
void OnRecvHandle::GS_OPERATIONCENTER_EXPLORE_UPDATE_NFY(const proto::GS_OPERATIONCENTER_EXPLORE_UPDATE_NFY& message) {
    User::BuildingContainer().Upsert(message.Building());
}
void OnRecvHandle::GS_EXPLORE_BATTLE_RESULT_NFY(const proto::GS_EXPLORE_BATTLE_RESULT_NFY& message) {
    const auto* const result = message.BattleResult();
    // An explore result that isn't on screen is dropped, whereas GS_BATTLE_FINISH_NFY would still
    // tell the player.
    if (!result || !IsOnScreen(*result)) return;
    BattleManager::CloseBattleUI();
    const BATTLE_FINISHI_RESULT shown(*result, message.ClientCheckSum(), message.ServerCheckSum());
    if (!Open<GUI_SuppressionBattleResult>({shown})) LeaveBattle();
    GlobalPvpBattleManager::Instance().battleFieldTaskID = {};
}
void OnRecvHandle::GS_EXPLORE_CLEAR_POINT_REWARD_ACK(const proto::GS_EXPLORE_CLEAR_POINT_REWARD_ACK& message) {
    User::SuppressionContainer().InsertClearPointStep(message.StepKind());
    Raise(UI_EXPLORE_BATTLE_POINT_REWARD{message.StepKind()});
}
void OnRecvHandle::GS_SUPPRESSION_SWEEP_ACK(const proto::GS_SUPPRESSION_SWEEP_ACK& message) {
    auto rewards = Taken<std::vector<ObjID>>(message.Rewards());
    // Equipment rewards are taken out of the list before it is passed on for display.
    std::erase_if(rewards, [](const ObjID& reward) { return reward.Category() == EnumCategory::EquipmentReward; });
    Raise(DISPATCH_SUPPRESSION_SWEEP_REWARD{std::move(rewards)});
}

// Monsters that only the player sees

void OnRecvHandle::GS_EXPLORE_MONSTER_CREATE_ACK(const proto::GS_EXPLORE_MONSTER_CREATE_ACK& message) {
    auto& pawns = User::PrivatePawnContainer();
    pawns.Upsert(message.Pawns());
    // New monsters are shown before those that were only updated, and `inTurn` is set for each.
    for (const eObjState state : {eObjState::Added, eObjState::Updated}) {
        // The loop runs over a copy of the list, so it isn't disturbed if the container's own list
        // changes while a monster is being shown.
        for (const auto& pawn : std::vector(pawns.LastHandledObjs(state))) {
            Util::ShowOnField({.cell = {pawn->PosX, pawn->PosY}, .target = pawn->MyObjID, .inTurn = true});
        }
    }
}
void OnRecvHandle::GS_EXPLORE_MONSTER_UPDATE_NFY(const proto::GS_EXPLORE_MONSTER_UPDATE_NFY& message) {
    Store(message.Pawns());
}
void OnRecvHandle::GS_EXPLORE_MONSTER_DESTROY_ACK(const proto::GS_EXPLORE_MONSTER_DESTROY_ACK& message) {
    User::PrivatePawnContainer().Remove(ObjID(message.ID()));
}

}  // namespace game
