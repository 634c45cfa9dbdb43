/*
 * Handles the server's answers and notices about the global PvP arena, copying them into the
 * single GlobalPvpBattleManager, which Arena() returns, and then raising events for the windows
 * that show it. Handlers that get an error pass it through IsRefused first and change the arena's
 * data only if there was none and a message came. Opponent and market lists are replaced as a
 * whole by SetMatches and SetMarket, which the answer to a refresh and the server's own notice
 * share. A battle runs from the start answer, which keeps its field task ID, to the result notice,
 * which clears it again.
 */
#include "core/GameFlow.h"
#include "core/SceneChangeManager.h"
#include "core/content/Defines.h"
#include "core/events/Raise.h"
#include "data/shown/LocalizedText.h"
#include "data/tables/COMMON_GLOBAL_PVP_INFO.h"
#include "events/ClientEvents.h"
#include "events/UIEvents.h"
#include "events/jobs/BattleJobs.h"
#include "handlers/OnRecvHandle.h"
#include "handlers/Rewards.h"
#include "handlers/Store.h"
#include "model/User.h"
#include "model/battles/GlobalPvpBattleManager.h"
#include "net/Error.h"
#include "net/IPACKET_ERROR.h"
#include "net/NetErrorHelper.h"
#include "net/messages/Nested.h"
#include "net/proto/GS_GLOBALPVP.h"
#include "net/proto/INFO_PVP.h"
#include "platform/shop/PaymentManager.h"
#include "ui/battles/GUI_GlobalPvpBattleResult.h"
#include "ui/items/GUI_RewardItemDirector.h"
#include "ui/messages/ToastMessage.h"
#include "ui/system/GUIScene.h"
#include "world/battle/BattleManager.h"
#include "world/sound/SoundManager.h"

namespace game {

static GlobalPvpBattleManager& Arena() {
    return GlobalPvpBattleManager::Instance();
}

// Tells the player about errors. If the server has switched the arena off, the arena's windows close.
static bool IsRefused(const IPACKET_ERROR* error) {
    // ShowErrorMsg decides: on false there is nothing to refuse and the caller goes on, on true
    // the caller has to stop. Callers test this before the null message, so that an error is still
    // shown when no message came with it.
    if (!NetErrorHelper::ShowErrorMsg(error)) return false;
    if (Is(error, proto::Error::E_UNIT_CONTENTS_OFF_MESSAGE)) Raise(GameEvent::ID::UI_GLOBALPVP_BATTE_CONTENTOFF);
    return true;
}

// The season and the player in it

void OnRecvHandle::GS_GLOBALPVP_ENTER_MAIN_ACK(const proto::GS_GLOBALPVP_ENTER_MAIN_ACK* message,
                                               const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    // Season and user are optional parts. A part that is absent leaves what the arena already
    // holds, while the rank count is overwritten each time.
    if (message->SeasonInfo()) Arena().UpdateSeasonInfo(*message->SeasonInfo());
    if (message->UserInfo()) Arena().UpdateUserInfo(*message->UserInfo());
    Arena().totalRankCnt = message->RankUserCnt();
    Raise(GameEvent::ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MAIN);
}
void OnRecvHandle::GS_GLOBALPVP_UPDATE_INFO_NFY(const proto::GS_GLOBALPVP_UPDATE_INFO_NFY* message,
                                                const IPACKET_ERROR* error) {
    if (!IsRefused(error) && message && message->UserInfo()) Arena().UpdateUserInfo(*message->UserInfo());
}
void OnRecvHandle::GS_GLOBALPVP_USER_INFO_ACK(const proto::GS_GLOBALPVP_USER_INFO_ACK*, const IPACKET_ERROR* error) {
    // An unknown user is passed over in silence. Other errors go to IsRefused for the sake of its
    // message, so its result isn't needed.
    if (!Is(error, proto::Error::E_USER_NOT_FOUND)) IsRefused(error);
}
void OnRecvHandle::GS_GLOBALPVP_ENTER_HALL_OF_FAME_ACK(const proto::GS_GLOBALPVP_ENTER_HALL_OF_FAME_ACK* message,
                                                       const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    // Cleared only after the checks above, so a refused request keeps the old list, while an
    // answer without records empties it.
    Arena().hallOfFame.clear();
    for (const auto& record : message->UserInfoExt()) Arena().hallOfFame.emplace_back(record);
    Raise(GameEvent::ID::UI_UPDATE_GLOBAL_PVP_BATTLE_HALLOFFAME);
}
void OnRecvHandle::GS_GLOBALPVP_ENTER_REPLAY_ACK(const proto::GS_GLOBALPVP_ENTER_REPLAY_ACK* message,
                                                 const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    Arena().replays.clear();
    for (const auto& record : message->BattleLog()) Arena().replays.emplace_back(record);
    // The event carries IsAttack so that listeners know which list of battles has been loaded into
    // the one replay list.
    Raise(UI_UPDATE_GLOBAL_PVP_BATTLE_REPLAY_LIST{message->IsAttack()});
}

// Rewards

void OnRecvHandle::GS_GLOBALPVP_REWARD_GET_ACK(const proto::GS_GLOBALPVP_REWARD_GET_ACK* message,
                                               const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    // Both flags are set together, since a reward that has been handed out implies that the tier
    // was completed. This also creates a consistent entry if the tier had none.
    Arena().TierAcheiveInfo[message->Tier()] = {.completed = true, .rewarded = true};
    // The rewards to display come from the table row of the tier, not from the message. Without a
    // row the display is skipped, but the tier still counts as rewarded.
    if (const auto* const row = COMMON_GLOBAL_PVP_INFO::Instance().GetREWARDINFO(message->Tier())) {
        GUI_RewardItemDirector::ReserveResourceDirector({row->Rewards.begin(), row->Rewards.end()});
    }
    Raise(GameEvent::ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MAIN);
}
void OnRecvHandle::GS_GLOBALPVP_SEASONREWARD_GET_ACK(const proto::GS_GLOBALPVP_SEASONREWARD_GET_ACK* message,
                                                     const IPACKET_ERROR* error) {
    // The test for E_USER_NOT_FOUND must stand before IsRefused: the || stops there, so this error
    // ends the handler without a message to the player.
    if (Is(error, proto::Error::E_USER_NOT_FOUND) || IsRefused(error) || !message) return;
    if (Arena().SeasonRankInfo) Arena().SeasonRankInfo->rewarded = true;
}

// Decks

void OnRecvHandle::GS_GLOBALPVP_DECK_SET_ACK(const proto::GS_GLOBALPVP_DECK_SET_ACK* message,
                                             const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    // A size of 0 means that the answer brings no deck. The stored deck then stays and neither
    // toast nor event follows, but the tiers below are still applied.
    if (message->OriginalSize() > 0) {
        Arena().SetMyDefenceDeck(message->BattleData(), message->OriginalSize());
        ToastMessage::Show(Util::Text("BASE_UI_COMBAT_DEFENSIVE_END"));
        Raise(GameEvent::ID::DATA_GLOBAL_PVP_BATTLE_SET_DEFENSE_DECK);
    }
    for (const auto& tier : message->AcheiveTier()) Arena().SetTierAcheveInfo(tier);
}
void OnRecvHandle::GS_GLOBALPVP_DECK_GET_ACK(const proto::GS_GLOBALPVP_DECK_GET_ACK* message,
                                             const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    // Unlike the answer to setting a deck, this one is stored whatever its size is, and the event
    // is raised in either case.
    Arena().SetMyDefenceDeck(message->BattleData(), message->OriginalSize());
    Raise(GameEvent::ID::DATA_GLOBAL_PVP_BATTLE_GET_DEFENSE_DECK);
}
void OnRecvHandle::GS_GLOBALPVP_BATTLE_READY_ACK(const proto::GS_GLOBALPVP_BATTLE_READY_ACK* message,
                                                 const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    // The opponent's deck is a message packed inside the message, and OriginalSize is needed to
    // unpack it. It must be tested before it is dereferenced, and it is only passed on with the
    // event, not kept in the arena.
    const Nested<proto::INFO_PVP_DEF_DECK> deck(message->TargetDeckData(), message->OriginalSize());
    if (deck) Raise(DATA_GLOBAL_PVP_BATTLE_TARGET_USER_DECK(*deck));
}

// Opponents

template <class Message>
static void SetMatches(const Message& message) {
    PvpMatchList& matches = Arena().matches;
    // Must come first: Upsert adds to what is there, so opponents of the previous list would
    // otherwise remain.
    matches.Clear();
    matches.refreshCount = message.RefreshCount();
    for (const auto& record : message.MatchList()) matches.Upsert(record);
}
void OnRecvHandle::GS_GLOBALPVP_MATCH_REFRESH_ACK(const proto::GS_GLOBALPVP_MATCH_REFRESH_ACK* message,
                                                  const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    Store(message->Asset());
    SetMatches(*message);
    Raise(GameEvent::ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MATCHING_LIST);
}
void OnRecvHandle::GS_GLOBALPVP_MATCH_REFRESH_NFY(const proto::GS_GLOBALPVP_MATCH_REFRESH_NFY* message,
                                                  const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    SetMatches(*message);
    // Set after SetMatches, so that the time stands whatever Clear() resets in there. Only the
    // notice brings this time, the answer does not.
    Arena().matches.nextRefreshTime = message->NextRefreshTime();
    Raise(GameEvent::ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MATCHING_LIST);
}

// The battle itself begins with a message of its own.
void OnRecvHandle::GS_GLOBALPVP_BATTLE_START_ACK(const proto::GS_GLOBALPVP_BATTLE_START_ACK* message,
                                                 const IPACKET_ERROR* error) {
    // The player may be on the way into the battle, so a refusal also closes the windows through
    // the scene change instead of only showing the error.
    if (IsRefused(error)) return SceneChangeManager::CloseAll_ScreenChange();
    if (!message) return;
    // A target of revenge comes with this message and need not be in the match list. It is
    // upserted so that the result handler can find it by its userID, and made invisible so that it
    // isn't offered as an ordinary opponent.
    if (const auto* const target = message->MatchUserInfo(); message->Revenge() && target) {
        Arena().matches.Upsert(*target);
        Arena().matches.AddInvisibleUser(PvpUser(target->BaseInfo()).userID);
        Raise(GameEvent::ID::UI_UPDATE_GLOBAL_PVP_BATTLE_MATCHING_LIST);
    }
    Store(message->Asset(), message->Item(), message->NewMark());
    Arena().battleFieldTaskID = message->FieldTaskID();
    Raise(GameEvent::ID::UI_UPDATE_GLOBAL_PVP_BATTLE_START);
}
void OnRecvHandle::GS_GLOBALPVP_BATTLE_RESULT_NFY(const proto::GS_GLOBALPVP_BATTLE_RESULT_NFY& message) {
    // Both must hold: the battle stage is open, and the battle in it is the one that the message
    // reports. The stage is tested first, so BattleManager is asked only while a battle is shown.
    const bool isOnScreen =
        GameFlow::IsAt(StageType::StageBattle) && BattleManager::Info().FieldWorkID == ObjID(message.FieldTaskID());
    if (!isOnScreen) return;
    BattleManager::CloseBattleUI();
    using Window = GUI_GlobalPvpBattleResult;
    // If the result window can't be opened, the player is taken back, as he would otherwise stay
    // in a battle whose UI has just been closed.
    if (!Open<Window>(Param(Window::PARAM(message)))) GameFlow::GoBack();
    // The player is treated as the attacker throughout, so side 1 winning is his victory.
    const bool won = message.WinSide() == 1;
    if (!won) SubSequentJobManager::Push(SubSequentJob_GrowthGuide{});
    const PvpUser attacker(message.AttackerPVPUser()), defender(message.DefenderPVPUser());
    PvpMatchList& matches = Arena().matches;
    // A beaten opponent disappears from the list. After a defeat he is recorded with his ranking
    // and points instead.
    if (won) {
        matches.AddInvisibleUser(defender.userID);
    } else {
        matches.AddDefeatedUser(defender.userID, defender.pvpRanking, defender.winningPoint);
    }
    // Without an attacker in the message the PvpUser built above holds nothing of use, and the
    // player's own points and rank are left alone.
    if (message.AttackerPVPUser()) Arena().UpdateUserWinningPoint(attacker.winningPoint, attacker.pvpRanking);
    matches.UpdateWinningPoint(defender.userID, defender.winningPoint);
    Arena().battleFieldTaskID = {};
    Store(message.Asset());
    for (const auto& tier : message.AcheiveTier()) Arena().SetTierAcheveInfo(tier);
}

// The market

template <class Message>
static void SetMarket(const Message& message) {
    PvpMarket& market = Arena().market;
    // Empties the slots before they are filled, so that no goods of the previous stock survive.
    market.Clear();
    for (const ObjID item : message.Goods()) market.SetSlot(item);
    market.refreshCount = message.RefreshCount();
}
void OnRecvHandle::GS_GLOBALPVP_MARKET_REFRESH_ACK(const proto::GS_GLOBALPVP_MARKET_REFRESH_ACK* message,
                                                   const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    Store(message->Asset());
    SetMarket(*message);
    Raise(GameEvent::ID::UI_GLOBAL_PVP_BATTLE_MARKET_REFRESH);
}
void OnRecvHandle::GS_GLOBALPVP_MARKET_REFRESH_NFY(const proto::GS_GLOBALPVP_MARKET_REFRESH_NFY* message,
                                                   const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    SetMarket(*message);
    Arena().market.nextRefreshTime = message->NextRefreshTime();
    Raise(GameEvent::ID::UI_GLOBAL_PVP_BATTLE_MARKET_REFRESH);
}
void OnRecvHandle::GS_GLOBALPVP_MARKET_PURCHASE_ACK(const proto::GS_GLOBALPVP_MARKET_PURCHASE_ACK* message,
                                                    const IPACKET_ERROR* error) {
    if (IsRefused(error) || !message) return;
    StoreFor(EnumCategory::Item, message->Item());
    Store(message->Asset());
    // The slot as it stands after the purchase. An empty ID leaves the market as it is, yet the
    // event below is raised with it all the same.
    const ObjID slot(message->SlotItem());
    if (!slot.IsEmpty()) Arena().market.SetSlot(slot);
    Store(message->NewMark());
    SoundManager::Play_SFX(Defines::SFX_UI_BUTTON_PURCHASE);
    Raise(UI_GLOBAL_PVP_BATTLE_MARKET_PURCHASE{slot});
    PaymentManager::RequestGiveMonthlyBonus();
}

}  // namespace game
